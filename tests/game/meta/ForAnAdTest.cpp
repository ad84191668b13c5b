#include "tests/game/meta/Meta.h"

#include "engine/outside/LocalAds.h"
#include "game/ads/W2ERecoveryRecord.h"
#include "game/ads/w2e/RecoveryGranters.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/spin/SpinWheel.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/rewards/RewardController.h"

using namespace Meta;

namespace {

void Watch(Game& game, const char* button, const char* wayOut = "CloseAdBtn") {
    Tap(game, button);
    ASSERT_TRUE(game.Until([&] { return game.Sees(wayOut); })) << game.Seen();
    game.Tap(wayOut);
    game.Pass(0.1);
}

void MakeAdSpinNext() {
    SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
    ServerDataConfig::SetSpinIndex(SpinIndex::FreeWithAds);
    RewardController::SaveSpinData({{"Undo", FirebaseData::SpecialPowers::Undo, 3, 100}});
}

void OfferSevenDays(int streak, int daysAgo) {
    FirebaseData::GetDailyBonusData()->Version = 1;
    ServerDataConfig::SetStreakCount(streak);
    ServerDataConfig::Data()->DailyBonusData->LastLoginTime = std::to_string(GameClock::Now().AddDays(-daysAgo).ToBinary());
    DailyBonusSystem::Instance->CheckDailyBonus(true, false);
}

}

TEST(ForAnAd, ALifeComesOnlyWhenItWasWatchedToItsEnd) {
    Home home(20);
    Game& game = home.game;
    for (int i = 0; i < 5; i++) LivesFeature::DecrementLives();
    LoadAd(game);
    Tap(game, "LivesHUD");
    Watch(game, "WatchAdsButton", "SkipAdBtn");
    LoadAd(game);
    EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, 0);
    Watch(game, "WatchAdsButton");
    EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, 1);
    ExpectAtRest(game);
    EXPECT_TRUE(Reminders("A heart's back").empty());
    EXPECT_EQ(Reminders("All charged up").size(), 1u);
}

TEST(ForAnAd, TheWheelTurnsOnceMoreAndThenCostsMoney) {
    Home home(20, MakeAdSpinNext);
    const int undos = Balance("undo");
    LoadAd(home.game);
    Tap(home.game, "SpinBtn");
    Watch(home.game, "AdSpinBtn");
    EXPECT_TRUE(RewardController::IsSpinRewardNeedToRestore());
    ASSERT_TRUE(home.game.Until([&] { return home.game.Sees("PremiumSpinBtn"); }, 15));
    EXPECT_EQ(Balance("undo"), undos + 3);
    EXPECT_EQ(Reports("ad_reward_granted", "ad_spin").size(), 1u);
}

TEST(ForAnAd, WithoutOneTheWheelSaysSoAndComesBack) {
    Home home(9, MakeAdSpinNext);
    Tap(home.game, "SpinBtn");
    Tap(home.game, "AdSpinBtn");
    Tap(home.game, "NoAds/CloseBtn");
    EXPECT_TRUE(home.game.Until([&] { return home.game.Sees("AdSpinBtn"); }));
    EXPECT_EQ(ServerDataConfig::SpinIndexElement(), SpinIndex::FreeWithAds);
    EXPECT_EQ(AnalyticsSDK::Reported("ad_unfilled_max").size(), 1u);
    EXPECT_TRUE(AnalyticsSDK::Reported("ad_user_requested_max").empty());
}

TEST(ForAnAd, ARecoveredSpinStopsOnWhatItPays) {
    Home home(20, MakeAdSpinNext);
    RewardController::SaveSpinData({});
    const int coins = Balance("coins");
    Task<RecoveryGranters::Shown> show =
        RecoveryGranters::GrantReward({.Type = W2ERecoveryRewardType::Spin, .Amount = 77, .SlotIndex = 2, .SlotId = "Coins"});
    Start([](auto show) -> Task<> { co_await std::move(show); }(std::move(show)));
    ASSERT_TRUE(home.game.Until([] { return SpinWheelConfig::Instance->IsSpinning; }));
    EXPECT_TRUE(home.game.Sees("77"));
    EXPECT_EQ(SpinWheel::GetWheelAngle(), 1440 - 2 * 45);
    ASSERT_TRUE(home.game.Until([&] { return home.game.Sees("PremiumSpinBtn"); }, 15));
    EXPECT_EQ(Balance("coins"), coins + 77);
}

TEST(ForAnAd, ABrokenWeekIsSavedAndItsDayDoubled) {
    Home home(20);
    const int wilds = Balance("wild");
    LoadAd(home.game);
    OfferSevenDays(10, 5);
    Watch(home.game, "WatchVideoButton");
    LoadAd(home.game);
    Watch(home.game, "Reward2xButton");
    ExpectAtRest(home.game);
    EXPECT_EQ(ServerDataConfig::GetStreakCount(), 11);
    EXPECT_EQ(Balance("wild"), wilds + 2);
    EXPECT_EQ(Reports("ad_reward_granted", "daily_bonus").at(0).Properties.order, "3");
}

TEST(ForAnAd, TheWeekAndTheDayWaitForARewardThatIsToldLate) {
    Home home(20);
    const int wilds = Balance("wild");
    LocalAds::Mishap = AdMishap::RewardMuchLater;
    LoadAd(home.game);
    OfferSevenDays(10, 5);
    for (const char* button : {"WatchVideoButton", "Reward2xButton"}) {
        Watch(home.game, button);
        home.game.Pass(6);
    }
    ExpectAtRest(home.game);
    EXPECT_EQ(ServerDataConfig::GetStreakCount(), 11);
    EXPECT_EQ(Balance("wild"), wilds + 2);
}

TEST(ForAnAd, ASpinThatIsToldLatePaysWithoutTheWheel) {
    Home home(20, MakeAdSpinNext);
    const int undos = Balance("undo");
    LocalAds::Mishap = AdMishap::RewardMuchLater;
    LoadAd(home.game);
    Tap(home.game, "SpinBtn");
    Watch(home.game, "AdSpinBtn");
    home.game.Pass(5);
    EXPECT_EQ(Balance("undo"), undos + 3);
    EXPECT_FALSE(RewardController::IsSpinRewardNeedToRestore());
}

TEST(ForAnAd, WithoutOneTheDayComesBackUncollected) {
    Home home(7);
    OfferSevenDays(1, 1);
    Tap(home.game, "Reward2xButton");
    Tap(home.game, "NoAds/CloseBtn");
    EXPECT_TRUE(home.game.Until([&] { return home.game.Sees("CollectButton"); }));
    EXPECT_EQ(ServerDataConfig::GetStreakCount(), 1);
}
