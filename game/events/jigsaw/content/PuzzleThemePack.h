#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/draw/Color.h"
#include "game/localization/LocalizedString.h"

// One picture of a week.
struct PuzzleItem {
    int Order = 0;  // counts from 1
    std::string Image;
    LocalizedString Trivia, Title;

    FIELDS(Order, Image, Trivia, Title)
};

// What a week's bundle holds: six pictures with their words, and the look of the screens. Any sprite may be left out.
struct PuzzleThemePack {
    struct Theme {
        std::string TitleBG, DashboardIcon, Background, SidePanelTop, SidePanelBottom, PuzzleBG, PuzzleFrame;
        std::string PuzzleRewardHeaderBG, GrandPrizeTitle, GrandPrizeBackground, GrandPrizeCoinsBackground;
        std::string AllPuzzlesButton, TimerBg;
        Color TimerFontColor = Color::White;

        FIELDS(TitleBG, DashboardIcon, Background, SidePanelTop, SidePanelBottom, PuzzleBG, PuzzleFrame, PuzzleRewardHeaderBG,
               GrandPrizeTitle, GrandPrizeBackground, GrandPrizeCoinsBackground, AllPuzzlesButton, TimerBg, TimerFontColor)
    };
    using PuzzleItem = ::PuzzleItem;
    struct Content {
        LocalizedString Title;
        std::string TitleBG;  // in the history, when the theme has none
        List<Shared<PuzzleItem>> Puzzle;

        FIELDS(Title, TitleBG, Puzzle)
    };

    std::string DooberIcon;  // a token
    Theme theme;
    std::optional<Theme> xlTheme;
    Content content;

    FIELDS(DooberIcon, theme, xlTheme, content)
};
