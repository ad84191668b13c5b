#include "game/castle/RewardController.h"

#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

void RewardController::SkipLevelRewardAnimation() {
    int& coins = ServerDataConfig::Data()->ConstantData->TotolCoins;
    initialCoins = coins;
    coins += rewardCoins;
}
