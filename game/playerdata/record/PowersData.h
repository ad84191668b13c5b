#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace ServerDataConfig {

// The player's stock of one booster, and its timed unlimited use.
struct PowersData {
    FirebaseData::SpecialPowers Powers = FirebaseData::SpecialPowers::DiceCards;
    int Counts = 0;
    int StartingCounts = -1;  // how many of these the player began with; -1 when nobody has noted it down
    bool IsInfinite = false;
    int TotalSecound = 0;
    std::string LostTimes;  // binary date text of the timer's start

    FIELDS(Powers, Counts, StartingCounts, IsInfinite, TotalSecound, (LostTimes, Style(EmptyAsNull)))
};

}
