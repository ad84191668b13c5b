#include "game/areas/RewardController.h"

#include "engine/data/Preferences.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/Wallet.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

void RewardController::SkipLevelRewardAnimation() {
    int& coins = ServerDataConfig::Data()->ConstantData->TotolCoins;
    initialCoins = coins;
    coins += rewardCoins;
}

void RewardController::GrantPendingReward() {
    using namespace Constants::PlayerPrefsKeys;
    if (Preferences::GetInt(IS_START_COLLECTED) != 1) return;
    rewardCoins = Preferences::GetInt(LEVEL_REWARD_COINS);
    SkipLevelRewardAnimation();
    rewardCoins = 0;
    Preferences::SetInt(LEVEL_REWARD_COINS, 0);
    Preferences::SetInt(IS_START_COLLECTED, 0);
    ServerConfig::Instance->SaveLocalData();
}

Running RewardController::CollectStar(std::function<void()> action) {
    NotBuiltYet();  // it is there at once, without the flight
    GrantPendingReward();
    DashboardUI::Instance->LevelWalletStarPopup->SetActive(false);
    DashboardScore::Instance->RefreshCoinsAndStarsValuesUI();
    action();
    return {};
}

void RewardController::ShowWalletRewards(std::function<void()> action, bool /*isForShieldAnimation*/) {
    NotBuiltYet();  // they are there at once, without the flight
    Wallet& wallet = *Wallet::Instance;
    PlayingScore::Instance->AddCoins(wallet.walletValue);
    wallet.AddCoins(-wallet.walletValue, false);
    ServerConfig::Instance->SaveGlobalData();
    if (action) action();
}
