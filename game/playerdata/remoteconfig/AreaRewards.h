/*
 * A list of rewards, each pairing a booster or currency with a value; the coin store searches it
 * by SpecialID.
 */
#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {

// One reward by number, with its quantity.
struct AreaRewards {
    SpecialPowers SpecialID = SpecialPowers::DiceCards;
    bool IsRewardsInSecounds = false;
    // A length of time when IsRewardsInSecounds is set, otherwise a count.
    int RewardsValues = 0;

    FIELDS(SpecialID, IsRewardsInSecounds, RewardsValues)
};

struct AreaUnlockedRewardsData {
    List<AreaRewards> AreaRewardsData;

    FIELDS(AreaRewardsData)
};

}
