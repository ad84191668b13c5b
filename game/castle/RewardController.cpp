/*
 * Adds a level's reward to the stored coin total, and separately hands the wallet's coins to the
 * score and saves.
 */
#include "game/castle/RewardController.h"

#include "game/hud/Wallet.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

void RewardController::SkipLevelRewardAnimation() {
    int& coins = ServerDataConfig::Data()->ConstantData->TotolCoins;
    // Taken before the sum: with 500 coins and a reward of 40 it stays 500 while the total becomes
    // 540.
    initialCoins = coins;
    coins += rewardCoins;
}

void RewardController::ShowWalletRewards(std::function<void()> action, bool /*isForShieldAnimation*/) {
    NotBuiltYet();  // they are there at once, without the flight
    Wallet& wallet = *Wallet::Instance;
    PlayingScore::Instance->AddCoins(wallet.walletValue);
    wallet.AddCoins(-wallet.walletValue, false);
    ServerConfig::Instance->SaveGlobalData();
    if (action) action();
}
