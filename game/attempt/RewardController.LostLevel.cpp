#include "game/rewards/RewardController.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Rewards.h"
#include "game/hud/Wallet.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/Shows.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static Task<> EmptyWallet(Payment paid, Ref<Wallet> wallet, std::function<void()> action) {
    co_await Seconds(0.07);
    ShowCoins({}, {.From = wallet->WalletAnimator, .Count = RewardController::CoinsOfAWallet, .Explodes = false});
    wallet->WalletAnimator->Play(Constants::ANIMATIONS::WALLET_FULL_TO_EMPTY);
    co_await Seconds(1.15);
    paid.LandAll();
    co_await Seconds(0.5);
    if (wallet->Wallet_Coin_Txt) wallet->Wallet_Coin_Txt->Object().SetActive(false);
    co_await Seconds(1.3);
    if (action) action();
}

void RewardController::ShowWalletRewards(std::function<void()> action) {
    const Ref<Wallet> wallet = Wallet::Instance;
    const Payment paid = Pay({{Constants::Rewards::COINS, wallet->walletValue}}, [&] { wallet->SetWalletValue(0); });
    LogLevelLoseEconomy(paid.Coins());
    OfScene()->Run(EmptyWallet(paid, wallet, std::move(action)));
}

void RewardController::LogLevelLoseEconomy(int coins) {
    const auto properties = [&](int total) {
        return AnalyticsSDK::InLevel({.kingdom = Words::Game::MAIN, .value = coins, .value2 = float(coins), .totalValue = total});
    };
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::LEVEL_LOSE, Words::Rewards::COINS, Words::Economy::EARN,
                                                    properties(ServerDataConfig::TotalCoins()));
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::LEVEL_LOSE, Words::Rewards::CLUTCH, Words::Economy::SPEND,
                                                    properties(0));
}
