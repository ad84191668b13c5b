#include "engine/device/Device.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/hud/GameUIManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/FailOfferUserState.h"
#include "game/playerdata/record/PowersData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/FailOfferLoader.h"
#include "game/store/NoAdsToggle.h"
#include "tests/Payloads.h"
#include "tests/game/match/LevelTest.h"
#include "tests/game/specials/Blockers.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;
using namespace FailOfferExperimentHelper;
using Reason = FailOfferSuppressionReason;

namespace {

struct StoreInLevel : LevelTest {
    StoreInLevel() {
        UsePayload("fail_offer", R"({"IsEnabled": true, "purchaseLevelCooldown": 5, "attemptCooldown": 2})");
        UsePayload("no_ads_toggle", R"({"enable_no_ads_toggle": true})");
        UsePayload("timed_no_ads_offer", R"({"IsEnabled": true})");
    }
    void Play(int level) {
        SetUpStore(game);
        Start(level);
        AwaitRest(game);
    }
    void RunOutOfMoves() {
        PlayOnOffer::Instance->ShowWantToContinuePopup(false, nullptr);
        game.Pass(0.5);
    }
    int Talon() { return Board().Deck_Cards.Count(); }
};

}

TEST_F(StoreInLevel, TheFailOfferPlaysOnWithFiveCards) {
    Play(22);
    const int coins = Player().TotolCoins, fives = ServerDataConfig::ExtraCardData()->Counts, talon = Talon();
    RunOutOfMoves();
    EXPECT_TRUE(game.Sees("60m") && game.Sees("50% OFF")) << game.Seen();
    EXPECT_FALSE(game.Sees("Tooltip"));
    game.Pass(2);
    EXPECT_TRUE(game.Sees("Tooltip"));

    TapWhenReady(game, "PurchaseButton");
    TapWhenReady(game, "Cancel");
    TapWhenReady(game, "OkayBtn");
    TapWhenReady(game, "PurchaseButton");  // the question is asked again
    PayAndCollect(game);
    EXPECT_TRUE(game.Until([&] { return Talon() == talon + 5; }));
    EXPECT_EQ(Player().TotolCoins, coins + 5000);
    EXPECT_EQ(ServerDataConfig::ExtraCardData()->Counts, fives);
    EXPECT_TRUE(StackExtension::IsNullable());
    EXPECT_EQ(Count("purchase", "initiated dozarodev_fail_offer_1 loss_offer"), 2);
    EXPECT_EQ(Count("purchase", "failed dozarodev_fail_offer_1 loss_offer"), 1);
    EXPECT_EQ(Count("purchase", "successful dozarodev_fail_offer_1 loss_offer"), 1);
    EXPECT_EQ(Count("purchase", "successful dozarodev_fail_offer_1 shop"), 0);

    AwaitRest(game);
    Ask(game, "dozarodev_coins_1");
    PayAndCollect(game);
    AwaitRest(game);
    EXPECT_EQ(Talon(), talon + 5) << "nothing but the offer plays cards by itself";
    RunOutOfMoves();
    EXPECT_FALSE(game.Sees("PurchaseButton"));
    EXPECT_EQ(Count("game_action", "loss_offer suppressed purchase_cooldown"), 1);
}

TEST_F(StoreInLevel, AGameThatIsKilledAfterCardsWereBoughtHasNotPaidForThem) {
    Play(22);
    Player().TotolCoins = 5000;
    ServerDataConfig::ExtraCardData()->Counts = 0;
    const int talon = Talon();
    RunOutOfMoves();
    TapWhenReady(game, "Plus5Button");
    EXPECT_TRUE(game.Until([&] { return Talon() == talon + 5; }));
    EXPECT_LT(Player().TotolCoins, 5000);
    ASSERT_TRUE(ServerConfig::Instance->LoadLocalData());
    EXPECT_EQ(Player().TotolCoins, 5000);
}

TEST_F(StoreInLevel, AFailOfferThatWasReleasedComesAgainAsANewOne) {
    Play(22);
    RunOutOfMoves();
    const Ref<SceneObject> place = game.Find("failOfferParent");
    FailOfferLoader::Release(place);
    game.Pass(0.1);
    EXPECT_FALSE(game.Sees("PurchaseButton"));
    GameUIManager::Instance->Run(FailOfferLoader::LoadAsync(place));
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("PurchaseButton"));
    EXPECT_EQ(Count("ui_viewed", "loss_offer dozarodev_fail_offer_1"), 2);
}

TEST_F(StoreInLevel, TheFailOfferStaysAwayAfterAPurchaseOrARefusal) {
    EXPECT_EQ(GetSuppressionReason(), Reason::StoreNotReady);
    SetUpStore(game);
    const struct {
        FirebaseData::FailOfferUserState state;
        int level, attempt;
        Reason reason;
    } cases[] = {
        {{100, 0, 0}, 105, 1, Reason::PurchaseCooldown},
        {{100, 0, 0}, 106, 1, Reason::None},
        {{0, 50, 3}, 50, 5, Reason::RejectionCooldown},
        {{0, 50, 3}, 50, 6, Reason::None},
        {{0, 50, 3}, 51, 1, Reason::None},
    };
    for (const auto& one : cases) {
        *Player().FailOfferUserState = one.state;
        Player().CurrentLevelIndex = one.level;
        ServerDataConfig::Data()->CurrentData->AttemptNumber = one.attempt;
        EXPECT_EQ(GetSuppressionReason(), one.reason) << one.level << " " << one.attempt;
        RecordFailOfferRejection();
        EXPECT_EQ(Player().FailOfferUserState->LastRejectionAttemptNumber == one.attempt, one.reason == Reason::None);
    }
    for (const auto [days, pack] : {std::pair{7, "dozarodev_fail_offer_2"}, {8, "dozarodev_fail_offer_1"}}) {
        Player().isAPaidUser = true;
        Player().LastIAPDate = GameClock::Now().AddDays(-days).ToText("yyyy-MM-dd");
        EXPECT_EQ(GetFailOfferPackIdForCurrentTier(), pack);
    }
    UsePayload("fail_offer");
    EXPECT_EQ(GetSuppressionReason(), Reason::Disabled);
}

TEST_F(StoreInLevel, CoinsThatWereMissingAreSpentAsSoonAsTheyAreBought) {
    Play(22);
    Player().TotolCoins = ServerDataConfig::ExtraCardData()->Counts = 0;
    const int talon = Talon();
    RunOutOfMoves();
    PlayOnOffer::Instance->OnWantToContinuePlayOnButtonClicked();
    TapWhenReady(game, "dozarodev_coins_1/PurchaseButton");
    PayAndCollect(game);
    EXPECT_TRUE(game.Until([&] { return Talon() == talon + 5; }));
    EXPECT_LT(Player().TotolCoins, 2000);
    EXPECT_EQ(Count("ui_action", "loss_offer rejected coin_playon"), 1);
}

TEST_F(StoreInLevel, WithoutAConnectionThoseWhoWaitGoOnOnlyWhenThePlayerGivesUp) {
    Start(22);
    AwaitRest(game);
    Device::SetInternet(false);
    int calls = 0;
    StoreUI::Instance->OnStoreClosedEvent.Add([&] { ++calls; });
    game.Tap("Coins");
    TapWhenReady(game, "TryAgainButton");
    game.Pass(1);
    EXPECT_EQ(calls, 0);
    game.Picture("level-no-internet.png");
    TapWhenReady(game, "NoInternet/CloseBtn");
    game.Pass(1);
    EXPECT_EQ(calls, 1);

    Device::SetInternet(true);
    StoreUI::Instance->ShowStore(true);
    Device::SetInternet(false);
    game.Pass(1);
    game.Picture("store-closed.png");
    ASSERT_TRUE(game.Sees("Store Closed"));
    game.Back();
    game.Pass(1);
    EXPECT_FALSE(GameUIManager::Instance->StoreInitFailPopup);
    EXPECT_TRUE(StackExtension::IsNullable());
}

TEST_F(StoreInLevel, TheSwitchSellsAGameWithoutAdsAndThenTellsOfIt) {
    Play(20);
    EXPECT_FALSE(game.Sees("toggleContainer"));
    Play(21);
    game.Tap("toggleOnState");
    TapWhenReady(game, "PurchaseButton");
    PayAndCollect(game);
    EXPECT_EQ(Count("purchase", "successful dozarodev_no_ads shop"), 1);
    game.Tap("toggleOffState");
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("Ads are turned off for you forever"));
    game.Tap("toggleOffState");
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("tooltipObject"));
}

// The last shield breaks by itself, some seconds after the last move.
TEST(NoAdsInLevel, NoOfferLiesOverTheCelebration) {
    Table table(SideBySide({2, 3, 4, 9}, {1, 1},
                           R"("GBC":[{"index":3,"Value":1}],)"
                           R"("GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])"),
                [] { UsePayload("no_ads_toggle", R"({"enable_no_ads_toggle": true, "no_ads_toggle_unlock_level": 5})"); });
    SetUpStore(table.game);
    for (int slot : {0, 1, 2}) {
        table.Tap(*table.At(slot));
        table.game.Pass(0.5);
    }
    ASSERT_TRUE(table.game.Until([] { return !ProcessConfig::IsBusy(); }, 2));
    table.game.Tap("toggleOnState");
    table.game.Pass(0.3);
    EXPECT_TRUE(table.game.Sees("PurchaseButton")) << table.game.Seen();
    ASSERT_TRUE(table.game.Until([&] { return table.Board().IsLevelComplete(); }));
    table.game.Pass(1);
    EXPECT_FALSE(table.game.Sees("PurchaseButton"));
}

TEST_F(StoreInLevel, TheSwitchTellsTheTimeWithoutAdsAndNotThatOfTheOffer) {
    Timers().NoAdsOfferInfinitePowerTime = 9 * 86400;
    TimedPeriod::NoAds.Grant((2 * 24 + 5) * 3600 + 600);
    Play(21);
    game.Tap("toggleOffState");
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("Ads are turned off for you for 2d 5h")) << game.Seen();
    EXPECT_EQ(NoAdsBenefitService::FormatDuration(TimeSpan::FromSeconds(40)), "1m");

    GameClock::SetTime(GameClock::UtcNow().AddDays(3));
    game.Pass(3);
    EXPECT_FALSE(game.Sees("tooltipObject"));
    game.Tap("toggleOnState");
    game.Pass(1);
    EXPECT_TRUE(game.Sees("50% OFF")) << "the offer that runs";
}
