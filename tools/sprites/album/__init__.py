"""Draws the stamp collection but for the stamps' pictures, and writes the records of its seasons.

    cd tools/sprites
    python3 -m album

A season is a row of `SEASONS` in seasons.py, two badges (`looks/frames.py`, `Social/Profile/Badges.xml`, the table "badges" of the
texts) and its name in `backend/experiments/stamp_collection_instance.json`. All seasons have the packs of `stamps/packs.json`."""
