#pragma once

#include "engine/time/Task.h"

struct W2ERecoveryRewardItem;

// Gives a recovered reward as the feature would have that offered the ad.
namespace RecoveryGranters {

// The wheel and the movie night open a screen of their own, which sees to what comes after it.
enum class Shown { ToItsEnd, OnItsOwnScreen };

// Puts it into the player's record at once. The task that it returns only shows it.
Task<Shown> GrantReward(const W2ERecoveryRewardItem& reward);

// For a player who is busy with something else: the counters just catch up.
void GrantWithoutShow(const W2ERecoveryRewardItem& reward);

}
