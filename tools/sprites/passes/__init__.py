"""Draws the monthly pass: `python3 -m passes` in tools/sprites/ writes every theme's sprites and record, and what all themes share.

A theme is a row in `themes.py`: its colours, its emblem, what is seen through the windows, and the things on its stage
(`props.py`). `hall.py` builds the ballroom from that, `pieces.py` the panels, frames and pictures of its popups. The default
and the XL theme come with the game; each of the others is a download. A new one also needs its name in MonthlyPassTheme.h and
in the strings, a month in MonthlyPassThemeManager.cpp, and a line in MonthlyPass/SplashTrim.xml."""
