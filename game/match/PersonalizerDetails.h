#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/LevelRange.h"
#include "game/match/PersonalizerLevelLoseConfiguration.h"

struct PersonalizerLevelModifierDetails {
    float TalonChange = 0;

    FIELDS((TalonChange, Key("talon_change")))
};

struct WinsByRangeEntry {
    List<LevelRange> Lr;
    std::map<std::string, PersonalizerLevelModifierDetails> Wins;  // by the number of wins, as text

    FIELDS((Lr, Key("lr")), (Wins, Key("wins")))
};

// How many cards more or fewer the talon gets for a player of one mood, by the levels won of late without much help.
struct PersonalizerDetails {
    int SeiWindow = 0;
    PersonalizerLevelLoseConfiguration SeiFilter;
    List<WinsByRangeEntry> WinsByRange;

    FIELDS((SeiWindow, Key("sei_window")), (SeiFilter, Key("sei_filter")), (WinsByRange, Key("wins_by_range")))
};
