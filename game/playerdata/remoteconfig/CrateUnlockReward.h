#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace FirebaseData {

// One thing in the dog's crate.
struct CrateUnlockReward {
    std::string RewardName;
    int RewardsQuantity = 0;

    FIELDS(RewardName, RewardsQuantity)
};

}
