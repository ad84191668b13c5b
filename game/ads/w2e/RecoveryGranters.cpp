#include "game/ads/w2e/RecoveryGranters.h"

#include "engine/data/NotBuiltYet.h"

Task<> RecoveryGranters::GrantReward(const W2ERecoveryRewardItem&) {
    NotBuiltYet();
    co_return;
}
