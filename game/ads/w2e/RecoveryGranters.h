#pragma once

#include "engine/time/Task.h"

struct W2ERecoveryRewardItem;

// Gives a recovered reward as the feature would have that offered the ad.
namespace RecoveryGranters {

// Puts it into the player's record at once. The task that it returns only shows it; it ends however that goes.
Task<> GrantReward(const W2ERecoveryRewardItem& reward);

}
