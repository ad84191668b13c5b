#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/localization/LocalizedString.h"

// A theme or one of its weeks, as the album names it.
struct PuzzleTitleDetails {
    std::string Identifier;  // of a week: the name of its bundle
    LocalizedString Title;

    // From the schedule and the player's record
    bool IsCurrent = false;  // a theme holds the running week; a week runs and isn't completed
    bool IsUpcoming = false;
    DateTime StartDate = DateTime::Min, EndDate = DateTime::Min;

    FIELDS(Identifier, Title)
};

// A theme's entry in the album. It is downloaded under the theme's identifier.
struct PuzzleThemeUIDetails {
    std::string ThemeIcon;
    PuzzleTitleDetails ThemeTitle;
    List<PuzzleTitleDetails> PuzzleSetTitles;

    bool HasWeek(const std::string& bundleName) const {
        return PuzzleSetTitles.Find([&](const PuzzleTitleDetails& week) { return week.Identifier == bundleName; });
    }

    FIELDS(ThemeIcon, ThemeTitle, PuzzleSetTitles)
};
