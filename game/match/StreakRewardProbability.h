#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// How likely each reward of the streak meter is, as weights.
struct StreakRewardProbability {
    float Coins = 0;
    List<float> PlusCards;  // one card, two cards ...
    float Wild = 0;

    FIELDS((Coins, Key("cns")), (PlusCards, Key("pls")), (Wild, Key("wld")))
};
