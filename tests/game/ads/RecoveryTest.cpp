#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/device/ExitRecords.h"
#include "engine/device/LifecycleController.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/W2ERecoveryDailyData.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/ads/w2e/W2ERecoveryValidator.h"
#include "game/analytics/ApplicationExitInfo.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/RewardKind.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace WithAds;
using Type = W2ERecoveryRewardType;

namespace {

constexpr int Coins = 1234;

Task<> Watching(RewardedAd::Offer offer) { co_await RewardedAd::Watch(offer); }

// A life that ends without a warning, `afterwards` having happened with the ad on the screen.
void DieDuringAd(AdPlacement placement, const W2ERecoveryRewardItem& reward,
                 const std::function<void(Game&)>& afterwards = nullptr) {
    Game::Live([&](Game& game) {
        Begin(game);
        Player().TotolCoins = Coins;
        ServerDataConfig::GetLivesData()->Lives = 3;
        ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
        Player().UserEventProgressList->MovieNight = MakeShared<MovieNightEventUserProgress>();
        Start(Watching({.Placement = placement, .Reward = reward}));
        EXPECT_TRUE(Appears(game, "SkipAdBtn"));
        if (afterwards) afterwards(game);
    });
}

void WaitForHome(Game& game) {
    EXPECT_TRUE(
        game.Until([] { return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; }, 30));
    game.Pass(1);
}

std::vector<EventProperties> Recoveries(const char* phylum) { return Told("ad_w2e_recovery", {}, phylum); }

}

TEST(AdRecovery, CoinsAreThereBeforeThePlayerCollectsThemAndOnlyOnce) {
    DieDuringAd(AdPlacement::OnLevelEnd, {Type::Coins, 250});
    Game::Live([](Game& game) {
        ASSERT_TRUE(Appears(game, "RewardRecovered", 30)) << game.Seen();
        EXPECT_EQ(Player().TotolCoins, Coins + 250);
        EXPECT_TRUE(game.Sees("1,234")) << "the counter waits for them";
        EXPECT_EQ(W2EAdCappingManager::Instance->GetRemainingInventory(), 4);
        const EventProperties granted = Recoveries("granted").at(0);
        EXPECT_EQ(granted, (EventProperties{.kingdom = "w2e_recovery",
                                            .phylum = "granted",
                                            .analyticsClass = "post_level",
                                            .value = 1,
                                            .value2 = granted.value2,
                                            .value3 = "250 coins"}));
        game.Pass(8);
        game.Back();
        game.Pass(0.5);
        EXPECT_FALSE(game.Sees("LevelStart") || game.Sees("LeaveGame")) << "nothing else opens meanwhile";
    });
    Game::Live([](Game& game) {
        WaitForHome(game);
        EXPECT_FALSE(game.Sees("RewardRecovered"));
        EXPECT_EQ(Player().TotolCoins, Coins + 250);
    });
}

TEST(AdRecovery, AnAdThatWasSkippedIsNotPaidAfterAKill) {
    DieDuringAd(AdPlacement::OnLevelEnd, {Type::Coins, 250}, SkipAd);
    Game::Live([](Game& game) {
        WaitForHome(game);
        EXPECT_EQ(Player().TotolCoins, Coins);
    });
}

TEST(AdRecovery, APlayerWhoQuitsDuringTheAdGetsNothing) {
    DieDuringAd(AdPlacement::OnLevelEnd, {Type::Coins, 250}, [](Game&) { LifecycleController::OnQuit(); });
    Game::Live([](Game& game) {
        WaitForHome(game);
        EXPECT_EQ(Player().TotolCoins, Coins);
        EXPECT_EQ(Recoveries("denied").at(0).value3, "notOsKill");
        EXPECT_EQ(Recoveries("denied").at(0).value, int(ExitReason::ExitSelf));
    });
}

TEST(AdRecovery, EachKindOfRewardComesBack) {
    const auto pack = MakeShared<MovieNightPack>(FromJson<MovieNightPack>(
        R"({"MilestoneReward": "chestbox2", "NestedRewards": ["coins", "undo"], "NestedRewardsQuantity": [300, 2], "TicketCount": 7})"));
    DieDuringAd(AdPlacement::MovieNight, {.Type = Type::MovieNight, .MovieNightPack = pack}, [](Game&) {
        Player().W2ERecoveryRecord->Rewards.Add({Type::Lives, 3});
        Player().W2ERecoveryRecord->Rewards.Add({.Type = Type::Spin, .Amount = 40, .SlotIndex = 2, .SlotId = "no such prize"});
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        WaitForHome(game);
        EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, 5);
        EXPECT_EQ(Player().TotolCoins, Coins + 300);
        EXPECT_EQ(Player().UserEventProgressList->MovieNight->CurrentRewardOrder, 2);
        EXPECT_EQ(Player().UserEventProgressList->MovieNight->CollectedTickets, 7);
        EXPECT_EQ(W2EAdCappingManager::Instance->GetRemainingInventory(), 5);
        EXPECT_TRUE(game.Until([] { return Player().TotolCoins == Coins + 340; }, 20)) << "the wheel turns by itself\n"
                                                                                       << game.Seen();
        Await(game, Words::Home());
    });
}

TEST(AdRecovery, IsDeniedForEachOfItsReasons) {
    DieDuringAd(AdPlacement::OnLevelEnd, {Type::Coins, 250}, SkipAd);
    Game::Live([](Game& game) {
        WaitForHome(game);
        const auto counter = MakeShared<W2ERecoveryDailyData>();
        const auto denial = [&](double minutesAgo, Type type = Type::Coins) {
            const int64_t made = GameClock::UtcNow().Ticks() - TimeSpan::FromMinutes(minutesAgo).Ticks;
            return W2ERecoveryValidator::Validate(MakeShared<W2ERecoveryRecord>(W2ERecoveryRecord{"", {{type}}, made, true}),
                                                  counter)
                .DenialReason;
        };
        EXPECT_EQ(denial(3), "");
        EXPECT_EQ(denial(3.1), "windowExpired");
        EXPECT_EQ(denial(0), "notOsKill") << "made after the kill";
        EXPECT_EQ(denial(2, Type::PlusThreeCards), "noSaveState");
        counter->RecoveriesGrantedToday = 3;
        EXPECT_EQ(denial(2), "dailyCapExceeded");
        counter->LastRecoveryDateStr = "2020-01-01";
        EXPECT_EQ(denial(2), "");
        ExitRecords::SetAreKept(false);
        EXPECT_EQ(denial(2), "belowMinApi");
        ApplicationExitInfo::Instance = nullptr;
        EXPECT_EQ(denial(2), "platformNotSupported");

        UsePayload("w2e_recovery", R"({"w2e_recovery_enabled": false})");
        W2ERecoveryManager::CreateRecord(AdPlacement::OnLevelStart, {{Type::Coins, 250}});
        int completions = 0;
        W2ERecoveryManager::ExecuteRecovery([&] { completions++; });
        EXPECT_EQ(completions, 1);
        EXPECT_EQ(Recoveries("denied").back().value3, "featureDisabled");
        EXPECT_FALSE(Player().W2ERecoveryRecord->IsActive);
    });
}

// Whichever way the coins come, by the ad, by the recovery or by the store's restore: once.
TEST(LongAdRecovery, TheCoinsBeforeALevelArePaidOnceWhereverTheGameEnds) {
    static bool isFirstLife = false;
    const auto take = [](Game& game) {
        if (!isFirstLife) Await(game, Words::Home());
        if (W2EAdCappingManager::Instance->GetRemainingInventory() < 5) return;
        ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
        if (!game.Sees("LevelStart")) game.Tap("LevelBtn");
        game.Pass(1);
        game.Tap("RewardKeychain");
        SitThroughAd(game);
        Await(game, Words::Home());
    };
    const auto prepare = [](Game& game) {
        isFirstLife = true;
        ComeHome(game);
        game.Tap("LevelBtn");
        game.Pass(1);
    };
    const auto start = [](Game& game) { game.Backend().ForceVariant("devore_ad", "control"); };
    ExpectPaidOnce({.Start = start, .Prepare = prepare, .Take = take, .Pays = {{"coins", 90}}});
}
