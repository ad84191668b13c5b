#include "tests/game/meta/Meta.h"

#include "engine/data/Json.h"
#include "engine/ui/Text.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/experiments/StorePack.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/TimedPeriod.h"
#include "tests/game/board/Table.h"
#include "tests/game/store/Shopping.h"

using namespace Meta;
using Minutes = std::vector<int>;

namespace {

ServerDataConfig::LivesData& Stock() { return *ServerDataConfig::GetLivesData(); }
std::string Counter() { return LivesFeature::Instance->LivesHUDLivesText->Content(); }

void Have(int lives, int sinceMinutes = 0) {
    Stock().Lives = lives;
    Stock().LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now().AddMinutes(-sinceMinutes);
}

AtHome::Prepare With(int lives, int coins) {
    return [=] {
        Have(lives);
        ServerDataConfig::Data()->ConstantData->TotolCoins = coins;
    };
}

// The last life is lost, and the player has asked for another try.
struct LostLevel : Table {
    LostLevel() : Table(20, With(1, 20000)) {
        FirebaseConfig::Instance->IsGameActivated = true;
        PlayOnOffer::Instance->ShowWantToContinuePopup(false, nullptr);
        Meta::Tap(game, "WantToContinueCanvas/CloseBtn");
        Meta::Tap(game, "Try Again");
        EXPECT_TRUE(game.Until([&] { return game.Sees("More Lives") && IsFree(); })) << game.Seen();
    }
    void ExpectNextTryOffered(const char* lives) {
        EXPECT_TRUE(game.Until([&] { return game.Sees("Try Again") && Counter() == lives; })) << game.Seen();
        game.Pass(1.5);
        EXPECT_EQ(StackManager::Instance->Stacks.size(), 1u) << game.Seen();
        EXPECT_TRUE(IsFree());
    }
};

// One pack of coins doesn't pay for it.
void BuyRefillInTwoGoes(Game& game) {
    const int inAPack = StoreConfig::FindPack("dozarodev_coins_1")->items[0].quantity;
    Config().LivesData->RefillCoinCost = ServerDataConfig::TotalCoins() + inAPack + 1;
    Tap(game, "RefillButton");
    for (int pack = 0; pack < 2; pack++) {
        EXPECT_EQ(Stock().Lives, 0);
        Tap(game, "dozarodev_coins_1/PurchaseButton");
        Shopping::PayAndCollect(game);
    }
    EXPECT_TRUE(game.Until([] { return Stock().Lives == 5; })) << game.Seen();
    EXPECT_EQ(ServerDataConfig::TotalCoins(), inAPack - 1);
}

}

TEST(Lives, GrowBackByWholeIntervals) {
    Home home(5);
    const struct {
        int interval, lives, since, livesAfter, sinceAfter, wait;
    } cases[] = {{30, 2, 75, 4, 15, 15},
                 {30, 4, 95, 5, 65, 25},
                 {30, 0, 60, 2, 0, 0},
                 {30, 1, -10, 1, -10, 40},
                 {0, 1, 35, 2, 5, 25}};
    for (const auto& [interval, lives, since, livesAfter, sinceAfter, wait] : cases) {
        SCOPED_TRACE(since);
        Config().LivesData->RegenTime = interval;
        Have(lives, since);
        EXPECT_EQ(LivesFeature::TimeTillRegenTimeForLives().TotalMinutes(), wait);
        EXPECT_EQ(Stock().Lives, livesAfter);
        EXPECT_EQ((GameClock::Now() - Stock().LastTimeLivesDecreasedFromMaxTimeStamp).TotalMinutes(), sinceAfter);
    }
}

TEST(Lives, NoneIsSpentBeforeLevelThreeNorWhileTheyAreEndlessAndNeitherLater) {
    Home home(2);
    bool& isSettled = ServerDataConfig::Data()->CurrentData->LifeDecrementedOnLevelLose;
    const struct {
        int level;
        bool areEndless;
        int livesAfter;
    } attempts[] = {{2, false, 5}, {3, true, 5}, {3, false, 4}};
    for (const auto& [level, areEndless, livesAfter] : attempts) {
        isSettled = false;
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
        Stock().IsInfiniteLivesActivated = areEndless;
        LivesFeature::DecrementLives();
        EXPECT_EQ(Stock().Lives, livesAfter);
        EXPECT_TRUE(isSettled) << "the home screen would take a life for it";
    }
}

TEST(Lives, GrowBackAlsoWhenOnlySomeOfTheirSettingsAreServed) {
    Home home(5);
    Config().LivesData = MakeShared<LivesVariableValue>(FromJson<LivesVariableValue>(R"({"IsEnabled": true})"));
    Have(2, 61);
    EXPECT_EQ(LivesFeature::TimeTillRegenTimeForLives().TotalMinutes(), 29);
    EXPECT_EQ(Stock().Lives, 4);
    EXPECT_GT(ExperimentHelper::LivesRefillCoinCost(), 0);
    EXPECT_GT(ExperimentHelper::GetLivesRewardedOnAdWatch(), 0);
}

TEST(Lives, AFullCounterFollowsTheStockAgainOnceOneIsSpent) {
    Home home(5);
    home.game.Pass(2);
    EXPECT_TRUE(home.game.Sees("Full"));
    LivesFeature::DecrementLives();
    EXPECT_EQ(Counter(), "4");
    EXPECT_TRUE(home.game.Sees("AddLivesIconObject"));
    Later(TimeSpan::FromMinutes(30));
    home.game.Pass(1.1);
    EXPECT_EQ(Counter(), "5");
    EXPECT_FALSE(home.game.Sees("AddLivesIconObject"));
}

TEST(Lives, RemindersComeForTheFirstAndForTheLast) {
    Home home(5);
    Have(3, 10);
    LivesFeature::DecrementLives();
    EXPECT_EQ(Reminders("All charged up"), Minutes{80});
    EXPECT_EQ(Reminders("A heart's back"), Minutes{});
    LivesFeature::DecrementLives();
    LivesFeature::DecrementLives();
    EXPECT_EQ(Reminders("All charged up"), Minutes{140});
    EXPECT_EQ(Reminders("A heart's back"), Minutes{20});
    EXPECT_EQ(AnalyticsSDK::Reported("life_exhaust").size(), 1u);
}

TEST(Lives, TheFirstThatGrowsBackClosesThePopup) {
    Home home(5, With(0, 0));
    Tap(home.game, "LivesHUD");
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("More Lives"));
    EXPECT_EQ(Reports("ui_viewed", "life_info").at(0).Properties.value3, "empty");
    Later(TimeSpan::FromMinutes(30));
    ExpectAtRest(home.game);
    EXPECT_EQ(Counter(), "1");
}

TEST(Lives, ARefillIsSavedWithItsPriceAndCountedWhenItLands) {
    Home home(5, With(1, 900));
    LivesFeature::DecrementLives();
    const auto saved = AtNextSave([] { return std::pair(Stock().Lives, ServerDataConfig::TotalCoins()); });
    Tap(home.game, "LivesHUD");
    Tap(home.game, "RefillButton");
    EXPECT_EQ(*saved, std::pair(5, 0));
    home.game.Pass(1.05);
    EXPECT_EQ(Counter(), "0");
    ExpectAtRest(home.game);
    EXPECT_EQ(Counter(), "5");
    EXPECT_EQ(Reminders("heart"), Minutes{});
    const auto trade = Reports("coin_purchase", "life_purchase");
    ASSERT_EQ(trade.size(), 2u);
    EXPECT_EQ(trade[0].Currency + trade[0].Transaction + trade[1].Currency + trade[1].Transaction, "coinsspendlifeearn");
}

TEST(Lives, AtHomeTheStoreComesBackUntilTheCoinsSuffice) {
    Home home(5, With(0, 0));
    Game& game = home.game;
    Shopping::SetUpStore(game);
    Tap(game, "LevelBtn");
    Tap(game, "LevelStart/PlayBtn");
    BuyRefillInTwoGoes(game);
    ExpectAtRest(game);
    EXPECT_EQ(Counter(), "5");
    EXPECT_EQ(Shopping::Count("ui_action", "home coin"), 2);
}

// The pack whose coins were to pay for it may have brought an endless hour too.
TEST(Lives, ARefillIsNotPaidForOnceTheyAreEndless) {
    Home home(5, With(0, 900));
    const Ref<NoLivesPopup> popup = LivesFeature::Instance->GetOrCreateNoLivesPopup();
    TimedPeriod::Lives.Grant(3600);
    popup->OnNoLivesPopupReviveClick(true);
    home.game.Pass(3);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 900);
    Later(TimeSpan::FromHours(6));
    TimedPeriod::Lives.EndIfOver();
    popup->OnNoLivesPopupReviveClick(true);
    home.game.Pass(3);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 900) << "nor once all have grown back";
}

TEST(Lives, TheNextTryNeedsNoneWhileTheyAreEndless) {
    Table table(20, With(0, 900));
    TimedPeriod::Lives.Grant(3600);
    PlayOnOffer::Instance->ShowWantToContinuePopup(false, nullptr);
    Meta::Tap(table.game, "WantToContinueCanvas/CloseBtn");
    Meta::Tap(table.game, "Try Again");
    EXPECT_TRUE(table.game.Until([&] { return table.IsReady(); }, 20)) << table.game.Seen();
}

TEST(Lives, WhoComesBackToThePopupPaysForNoneThatHaveGrownBack) {
    LostLevel level;
    Later(TimeSpan::FromMinutes(150));
    level.game.Tap("RefillButton");
    level.ExpectNextTryOffered("5");
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 20000);
}

TEST(Lives, WhoComesBackToThePopupAtHomeFirstSeesHowManyHaveGrownBack) {
    Home home(5, With(2, 900));
    Tap(home.game, "LivesHUD");
    home.game.Pass(1);
    Later(TimeSpan::FromMinutes(60));
    home.game.Tap("RefillButton");
    EXPECT_EQ(std::pair(Stock().Lives, ServerDataConfig::TotalCoins()), std::pair(4, 900));
    Tap(home.game, "RefillButton");
    ExpectAtRest(home.game);
    EXPECT_EQ(std::pair(Stock().Lives, ServerDataConfig::TotalCoins()), std::pair(5, 0));
}

TEST(Lives, InALevelTheStoreComesBackUntilTheCoinsSuffice) {
    LostLevel level;
    Shopping::SetUpStore(level.game);
    BuyRefillInTwoGoes(level.game);
    level.ExpectNextTryOffered("5");
}

TEST(Lives, TheBackKeyWaitsWhileTheyArriveInALevel) {
    LostLevel level;
    Tap(level.game, "RefillButton");
    ASSERT_TRUE(level.game.Until(IsFree));
    level.game.Back();
    level.ExpectNextTryOffered("5");
}

TEST(Lives, AnAdsLifeCountsThoughThePopupHasClosedMeanwhile) {
    LostLevel level;
    LoadAd(level.game);
    LivesFeature::Instance->NoLivesPopup_->OnRewardedAdForLivesWatchButtonInZovorazi();
    LivesFeature::Instance->NoLivesPopup_->OnNoLivesPopupCloseAction();
    Shopping::TapWhenReady(level.game, "CloseAdBtn");
    level.ExpectNextTryOffered("1");
}
