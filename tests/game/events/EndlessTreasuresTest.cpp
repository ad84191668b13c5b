#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/events/EventManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupPack.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/rewards/RewardKind.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/experiments/Configured.h"
#include "tests/game/rewards/PaidOnce.h"
#include "tests/game/store/Shopping.h"

// The trail begins: 100 coins, an undo, 2,000 coins and two undos for sale, then three free packs (400 coins in the first and in
// the last) and the next for sale.

using Shopping::Player;
using Shopping::TapWhenReady;

namespace {

EndlessTreasuresEventUserProgress& Trail() { return *EventManager::AllProgress().EndlessTreasures; }
int FirstShown(Game& game) { return game.Find("Pack1")->Get<EndlessTreasuresPopupPack>()->Pack.MilestoneOrder; }

void Arrive(Game& game, const char* patch = "{}") {
    Words::OnlyEvents(game.Backend(), "endless_treasures");
    game.Backend().PatchPayload("endless_treasures", Json::Parse(patch));
    WithAds::Arrive(game, AdNetworkType::AppLovin, 47);
    WithAds::GoHome(game);
}

void OpenAt(Game& game, int order) {
    Trail().CurrentRewardOrder = order;
    game.Tap("EndlessTreasuresIcon");
    game.Pass(0.5);
}

void EndItsTime() { Trail().SetEndTime(GameClock::UtcNow().AddMinutes(-1)); }

EndlessTreasuresEvent ChainOfFive(int cycleStart) {
    EndlessTreasuresEvent event;
    event.CycleStartOrder = cycleStart;
    for (int order = 1; order <= 5; ++order) event.EndlessPacks.emplace_back().MilestoneOrder = order;
    event.UpdateDataForEvent();
    return event;
}

}

TEST(EndlessTreasures, TheChainRepeatsFromItsRestartAndAWildCardFillsAnyGap) {
    Game game("");
    Problems::Expect("GetNthEndlessTreasureReward");
    const std::pair<int, const char*> cases[] = {
        {3, "345345345"}, {1, "345123451"}, {5, "345555555"}, {6, "345000000"}, {0, "345012345"}};
    for (const auto& [cycleStart, expected] : cases) {
        std::string orders;
        for (int n = 3; n < 12; ++n)
            orders += std::to_string(ChainOfFive(cycleStart).GetNthEndlessTreasureReward(n).MilestoneOrder);
        EXPECT_EQ(orders, expected) << "from " << cycleStart;
    }
    EXPECT_EQ(ChainOfFive(1).GetNthEndlessTreasureReward(0).Rewards(), (List<Reward>{{"wild", 1}}));
}

TEST(EndlessTreasures, TheFirstValidWindowThatHoldsTodayNamesTheTheme) {
    Game game("");
    auto event = FromJson<EndlessTreasuresEvent>(R"({"StartTz": "UTC", "dt": "Plain", "ThemeConfig": [
        {"Start": "soon", "End": "2999-01-01 00:00:00", "Name": "Unreadable"},
        {"Start": "2000-01-01 00:00:00", "End": "2001-01-01 00:00:00", "Name": "Past"},
        {"Start": "2000-01-01 00:00:00", "End": "2999-01-01 00:00:00", "Name": "First"},
        {"Start": "2000-01-01 00:00:00", "End": "2999-01-01 00:00:00", "Name": "Second"}]})");
    EXPECT_EQ(event.ThemeOfToday(), "First");
    event.ThemeConfig.resize(2);
    EXPECT_EQ(event.ThemeOfToday(), "Plain");
}

TEST(EndlessTreasures, AThemeThatTheGameLacksGivesWayToTheDefault) {
    Game game;
    Problems::Expect("EndlessTreasuresThemeManager.ApplyTheme");
    Arrive(game, R"({"dt": "Moon", "ThemeConfig": []})");
    OpenAt(game, 1);
    EXPECT_TRUE(game.Sees("Endless Treasures"));
    EXPECT_EQ(Trail().CurrentTheme, "Moon");
}

TEST(EndlessTreasures, ItOpensByItselfOnceAfterSoManyLevelsAndLetsTheQueueGoOn) {
    Game game;
    Arrive(game, R"({"cdla": 2})");
    EXPECT_TRUE(game.Sees("EndlessTreasuresIcon/Badge"));
    const auto openingsAfter = [&](int attempts, TriggerName trigger) {
        Trail().LevelAttemptsCount = attempts;
        ProcessConfig::Instance->SetCurrentTrigger(trigger);
        WithAds::GoHome(game);
        return Told("ui_viewed", "endless_treasure").size();
    };
    EXPECT_EQ(openingsAfter(1, TriggerName::LEVEL_LOSE), 0);
    EXPECT_EQ(openingsAfter(2, TriggerName::APP_LAUNCH), 0);
    Player().LapserV2LevelsPlayed = 0;
    EXPECT_EQ(openingsAfter(2, TriggerName::LEVEL_LOSE), 0) << "a returning player is left alone at first";
    Player().LapserV2LevelsPlayed = -1;
    EXPECT_EQ(openingsAfter(2, TriggerName::LEVEL_LOSE), 1);
    EXPECT_EQ(openingsAfter(3, TriggerName::LEVEL_LOSE), 1);
    EXPECT_FALSE(game.Sees("EndlessTreasuresIcon/Badge"));
}

TEST(EndlessTreasures, ASecondTapOrClosingInTheMiddleChangesNothing) {
    Game game;
    Arrive(game);
    const int coins = Player().TotolCoins, undos = RewardKind::Of("undo").Balance();
    OpenAt(game, 1);
    game.Tap("Pack1/TakeBtn");
    game.Find("Pack1")->Get<EndlessTreasuresPopupPack>()->OnRewardButtonClick();
    game.Pass(1.4);
    game.Back();
    game.Pass(0.5);
    EXPECT_EQ(Player().TotolCoins, coins + 100);
    EXPECT_EQ(RewardKind::Of("undo").Balance(), undos);
    OpenAt(game, Trail().CurrentRewardOrder);
    EXPECT_EQ(FirstShown(game), 2);
    game.Tap("Pack1/TakeBtn");
    EXPECT_EQ(RewardKind::Of("undo").Balance(), undos + 1);
}

TEST(EndlessTreasures, WhoPaysAsTheTimeRunsOutGetsTheFreePacksBehindAndNoMore) {
    Game game;
    Arrive(game);
    const int coins = Player().TotolCoins;
    OpenAt(game, 3);
    game.Tap("Pack1/TakeBtn");
    game.Pass(1);
    EndItsTime();
    game.Pass(1.5);
    EXPECT_FALSE(game.Find("Pack1")->Get<EndlessTreasuresPopupPack>()->Lock->IsActive());
    TapWhenReady(game, "Pay");
    game.Pass(15);
    EXPECT_EQ(Player().TotolCoins, coins + 2000 + 400 + 400);
    EXPECT_EQ(FirstShown(game), 7);
    EXPECT_FALSE(game.Sees("EndlessTreasuresIcon"));
    game.Tap("Pack1/TakeBtn");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("EventEndToastMessage"));
    game.Tap("TreasureTrailPopup/CloseBtn");
}

TEST(EndlessTreasures, ALatePurchaseEndsAlsoWhereNothingElseIsForSale) {
    Game game;
    Arrive(game, R"({"cso": 2, "EndlessPacks": [
        {"PaymentType": "PAID", "PackId": "dozarodev_treasure_1", "RewardByUserType": {"Default": {"RewardName": "coins", "MilestoneRewardQuantity": 1000}}},
        {"RewardByUserType": {"Default": {"RewardName": "coins", "MilestoneRewardQuantity": 1}}}]})");
    const int coins = Player().TotolCoins;
    OpenAt(game, 1);
    game.Tap("Pack1/TakeBtn");
    EndItsTime();
    TapWhenReady(game, "Pay");
    game.Pass(12);
    game.Tap("Pack1/TakeBtn");
    EXPECT_EQ(Player().TotolCoins, coins + 1001);
}

// For the first pack that is for sale; the payment is confirmed half a minute later.
static void PayLater(Game& game) {
    OpenAt(game, 3);
    game.Tap("Pack1/TakeBtn");
    TapWhenReady(game, "More");
    TapWhenReady(game, "Defer");
    WithAds::GoHome(game);
}

TEST(EndlessTreasures, APaidPackThatIsDeliveredBeforeTheEventsAreKnownIsTakenWithThem) {
    Game game;
    Arrive(game);
    const int coins = Player().TotolCoins;
    PayLater(game);
    const auto events = std::exchange(EventManager::Instance->CurrentRunningEvents, {});
    game.Pass(31);
    ASSERT_EQ(Purchases::Service().PendingOrders().Count(), 1);
    EventManager::Instance->CurrentRunningEvents = events;
    WithAds::GoHome(game);
    EXPECT_EQ(Player().TotolCoins, coins + 2000);
    EXPECT_EQ(Trail().CurrentRewardOrder, 4);
}

TEST(EndlessTreasures, APackThatWasPaidForMeanwhileIsNotSoldAgain) {
    Game game;
    Arrive(game);
    const int coins = Player().TotolCoins;
    PayLater(game);
    game.Pass(31);
    ASSERT_EQ(Player().PendingPurchasePack.Count(), 1);
    OpenAt(game, 3);
    game.Tap("Pack1/TakeBtn");
    game.Pass(8);
    EXPECT_EQ(Player().TotolCoins, coins + 2000);
    EXPECT_EQ(Trail().CurrentRewardOrder, 4);
}

// ---- Changed between two starts of the game ----

namespace {

constexpr auto Slug = "endless_treasures", NewPacks = R"({"cso": 1, "EndlessPacks": [{"PaymentType": "PAID",
    "PackId": "dozarodev_new_treasure", "RewardByUserType": {"Default": {"RewardName": "coins", "MilestoneRewardQuantity": 1}}}]})";

// The third pack is for sale.
void BeginTrail(Game& game, bool isPaid) {
    Arrive(game);
    Player().TotolCoins = 0;
    OpenAt(game, 3);
    if (isPaid) {
        game.Tap("Pack1/TakeBtn");
        TapWhenReady(game, "Pay");
        ASSERT_TRUE(game.Until([] { return !Player().PendingPurchasePack.empty(); }));
    }
    ServerConfig::Instance->SaveLocalData();
}

void StartAgain(Game& game) {
    Configured::InstallVersion("99.0.0");  // so that it fetches all anew
    ASSERT_TRUE(game.Until(StoreConfig::IsInitialized, 30));
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    ASSERT_TRUE(game.Until(ProcessConfig::IsDashboardSceneActive));
}

}

TEST(EndlessTreasuresChanged, ABoughtPackIsHandedOverThoughItsEventIsSwitchedOff) {
    Game::Live([](Game& game) {
        BeginTrail(game, true);
        Configured::Publish(game, Slug, 2, R"({"IsEnabled": false})");
    });
    Game::Live([](Game& game) {
        StartAgain(game);
        const int undos = RewardKind::Of("undo").Balance();
        TapWhenReady(game, "StoreSuccessContinueButton");
        game.Pass(3);
        EXPECT_EQ(Player().TotolCoins, 2000);
        EXPECT_EQ(RewardKind::Of("undo").Balance(), undos + 2);
        EXPECT_TRUE(Player().PendingPurchasePack.empty());
        EXPECT_FALSE(Trail().HasPendingReward) << "the trail would never begin again";
    });
}

TEST(EndlessTreasuresChanged, ABoughtPackTakesItsPlaceOnTheTrailWithWhichItBegan) {
    Game::Live([](Game& game) {
        BeginTrail(game, true);
        Configured::Publish(game, Slug, 2, NewPacks);
    });
    Game::Live([](Game& game) {
        StartAgain(game);
        ASSERT_TRUE(game.Until([] { return Trail().CurrentRewardOrder == 4; }, 30)) << game.Seen();
        EXPECT_EQ(Player().TotolCoins, 2000);
    });
}

TEST(EndlessTreasuresChanged, APlayersTrailKeepsItsPacksOnSale) {
    Game::Live([](Game& game) {
        BeginTrail(game, false);
        Configured::Publish(game, Slug, 2, NewPacks);
    });
    Game::Live([](Game& game) {
        StartAgain(game);
        WithAds::GoHome(game);
        OpenAt(game, 3);
        game.Tap("Pack1/TakeBtn");
        TapWhenReady(game, "Pay");
        game.Pass(8);
        EXPECT_EQ(Trail().CurrentRewardOrder, 4);
        EXPECT_EQ(Player().TotolCoins, 2000);
    });
}

TEST(LongPaidOnce, ABoughtTreasure) {
    ExpectPaidOnce({.Prepare =
                        [](Game& game) {
                            Arrive(game);
                            Trail().CurrentRewardOrder = 3;
                        },
                    .Take =
                        [](Game& game) {
                            game.Pass(2);  // the store may still hold an order
                            Await(game, Words::Home());
                            if (Trail().CurrentRewardOrder != 3) return;
                            OpenAt(game, 3);
                            game.Tap("Pack1/TakeBtn");
                            if (WithAds::Appears(game, "Pay", 2)) TapWhenReady(game, "Pay");
                            game.Pass(8);
                            EXPECT_EQ(Trail().CurrentRewardOrder, 4);
                        },
                    .Pays = {{"coins", 2000}, {"undo", 2}}});
}
