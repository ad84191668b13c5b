#pragma once

#include <string>

#include "engine/data/Fields.h"

// One thing in a gift: a reward name and how many.
struct LapserGiftRewards {
    std::string rewardName;
    int rewardQuantity = 0;

    FIELDS((rewardName, Style(EmptyAsNull)), rewardQuantity)
};
