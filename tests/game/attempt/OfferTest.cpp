#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/attempt/PlayOnPopup.h"
#include "game/attempt/PlayOnState.h"
#include "game/attempt/PlayingHandle.h"
#include "game/attempt/WantToContinuePopup.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviTimer.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/experiments/SmartEndCardVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "tests/Heard.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/specials/boosters/Boosted.h"
#include "tests/game/store/Shopping.h"

namespace {

// A level in which nothing fits once its one talon card is drawn, with the offer open.
struct OutOfMoves : Table {
    explicit OutOfMoves(const std::function<void()>& prepare) : Table(Layout(), Prepared(prepare)) { DrawAll(); }
    OutOfMoves(Game& running, const std::function<void()>& prepare) : Table(running, Layout(), Prepared(prepare)) { DrawAll(); }

    static std::string Layout() { return SideBySide({4, 10}, {1, 7}); }
    static std::function<void()> Prepared(const std::function<void()>& prepare) {
        return [=] {
            UseNoBuyIn(true);
            Player().hasUserSeenPlayOnPopup = Player().IsExtraCardsActivated = true;
            prepare();
        };
    }
    void DrawAll() {
        for (int tries = 0; tries < 20 && !Board().Deck_Cards.empty(); tries++) {
            Draw();
            game.Pass(0.5);
        }
        EXPECT_TRUE(game.Until([this] { return game.Sees("WantToContinueCanvas"); })) << game.Seen();
        game.Pass(0.5);
    }

    bool GetsFiveCards() {
        return game.Until([this] { return Board().Deck_Cards.Count() == 5 && !ProcessConfig::Instance->InProcess(false); });
    }
    static PlayOnState State() { return PlayOnState(*Reported("ui_viewed", "play_on").at(0).value); }
    static WantToContinuePopup& Popup() { return *PlayOnOffer::Instance->WantToContinueCanvas->Get<WantToContinuePopup>(); }
};

int& OwnedCards() { return ServerDataConfig::ExtraCardData()->Counts; }

void OfferWildCards() {
    FirebaseConfig::Instance->FirebaseStaticData->SmartEndCardData =
        MakeShared<SmartEndCardVariableValue>(SmartEndCardVariableValue{true, 5});
}

}

TEST(Offer, OwnedCardsComeFirst) {
    OutOfMoves table([] {
        OfferWildCards();
        OwnedCards() = 1;
    });
    EXPECT_EQ(table.State(), PlayOnState::INVENTORY);
    EXPECT_FALSE(table.game.Sees("WildCardButton"));
    const int coins = ServerDataConfig::TotalCoins();
    table.game.Tap("Plus5Button");
    EXPECT_TRUE(table.GetsFiveCards());
    EXPECT_EQ(OwnedCards(), 0);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), coins);
}

TEST(Offer, TheWildCardIsPlayedAlsoWhenTheBoardRefusesItAtFirst) {
    OutOfMoves table([] {
        OfferWildCards();
        OwnedCards() = 0;
    });
    EXPECT_EQ(table.State(), PlayOnState::WILD);
    std::optional<Unrest::Work> leaving(std::in_place, Fish::IsFishCardAnimation);
    table.game.Tap("WildCardButton"), table.game.Pass(1);
    EXPECT_FALSE(table.Waste().Is_WildCard);
    leaving.reset();
    table.game.Pass(2);
    EXPECT_TRUE(table.Waste().Is_WildCard);
    EXPECT_EQ(ServerDataConfig::WildCardData()->Counts, 2);
    EXPECT_TRUE(table.PlayHint());
}

TEST(Offer, CardsForCoinsNeedEnoughOfThem) {
    OutOfMoves table([] { OwnedCards() = ServerDataConfig::WildCardData()->Counts = 0; });
    const int price = ZovoraziPlusCards::CurrentCost();
    EXPECT_EQ(table.State(), PlayOnState::COIN_PURCHASE);
    EXPECT_EQ(table.game.Find("PlayOnCoinsButtonText")->Get<Text>()->Content(), fmt::format("Play On <sprite index=0>{}", price));

    Player().TotolCoins = price - 1;
    table.game.Tap("Plus5Button");
    Shopping::LeaveStore(table.game);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), price - 1);
    Player().TotolCoins = price;
    Shopping::TapWhenReady(table.game, "Plus5Button");
    EXPECT_TRUE(table.GetsFiveCards());
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 0);
}

TEST(Offer, ComesAfterWhatTheStoreHasToSay) {
    Table table(OutOfMoves::Layout(), OutOfMoves::Prepared([] { OwnedCards() = 0; }));
    Shopping::SetUpStore(table.game);
    const auto isOffered = [&] { return table.game.Sees("WantToContinueCanvas"); };
    table.Draw();
    Shopping::TapWhenReady(table.game, "Coins");
    Shopping::TapWhenReady(table.game, "PurchaseButton");
    Shopping::TapWhenReady(table.game, "Pay");
    EXPECT_FALSE(table.game.Until(isOffered, 8));
    Shopping::TapWhenReady(table.game, "StoreSuccessContinueButton");
    EXPECT_TRUE(table.game.Until(isOffered)) << table.game.Seen();
}

TEST(Offer, TheFirstOneIsExplainedAndHasNoAd) {
    OutOfMoves table([] { Player().hasUserSeenPlayOnPopup = false; });
    table.Popup().EnableOptions(true, false, nullptr);
    EXPECT_TRUE(table.game.Sees("FTUEPLayTip"));
    EXPECT_FALSE(table.game.Sees("WatchAdButton"));
    table.game.Tap("Plus5Button");
    EXPECT_TRUE(Player().hasUserSeenPlayOnPopup);
}

TEST(Offer, AnAdThatIsNotReadyLeavesItOpen) {
    OutOfMoves table([] { OwnedCards() = 0; });
    EXPECT_FALSE(table.game.Sees("WatchAdButton"));
    table.Popup().EnableOptions(true, false, nullptr);
    table.game.Pass(0.1);
    table.game.Picture("offer-with-ad.png");
    table.game.Tap("WatchAdButton"), table.game.Pass(1);
    EXPECT_EQ(Reported("ui_action", "quit").back().phylum, "watch_ad");
    table.game.Tap("CloseBtn");
}

// A network may tell of the reward while its advert is still on the screen, and the system may end the game behind that.
TEST(Offer, CardsForAnAdAreInTheInterruptedLevelBeforeTheAdCloses) {
    LocalAds::Mishap = AdMishap::RewardEarly;
    Game game;
    WithAds::Begin(game);
    OutOfMoves table(game, [] { OwnedCards() = 0; });
    table.Popup().EnableOptions(true, false, nullptr);
    game.Pass(0.1);
    game.Tap("WatchAdButton");
    ASSERT_TRUE(game.Until([&] { return game.Sees("CloseAdBtn"); }, 60)) << game.Seen();
    game.Pass(1);
    EXPECT_EQ(GameStateManager::GetData()->TalonCards.Count(), 3);
    EXPECT_EQ(Preferences::GetInt("game_state_save_success"), 1);

    game.Tap("CloseAdBtn");
    EXPECT_TRUE(game.Until([&] { return table.Board().Deck_Cards.Count() == 3 && table.IsReady(); })) << game.Seen();
    EXPECT_EQ(Preferences::GetInt("game_state_save_success"), 0);
}

// Who gives up right after it must not be asked again, over the lost level.
TEST(Offer, AnAdThatPaysNothingLeavesThePlayerWhereTheyAre) {
    Game game;
    WithAds::Begin(game);
    OutOfMoves table(game, [] { OwnedCards() = 0; });
    table.Popup().EnableOptions(true, false, nullptr);
    game.Pass(0.1);
    const int lives = ServerDataConfig::GetLivesData()->Lives;
    game.Tap("WatchAdButton");
    WithAds::SkipAd(game);
    game.Pass(0.5);
    game.Tap("WantToContinueCanvas/CloseBtn");
    ASSERT_TRUE(game.Until([&] { return game.Sees("GameOver"); }));
    EXPECT_FALSE(game.Until([&] { return game.Sees("WantToContinueCanvas"); }, 2));
    EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, lives - 1);
}

TEST(Offer, OneTapGivesUpWhereNoStreakIsAtStake) {
    OutOfMoves table([] {});
    EXPECT_TRUE(table.game.Sees("You will lose your rewards!"));
    table.game.Tap("CloseBtn");
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("GameOver"); }));
    EXPECT_EQ(ProcessConfig::Instance->UpdateScoreForWildRush, WinOrLose::LOSE);
}

TEST(Offer, StreaksAtStakeTakeTurnsAndAskTwice) {
    OutOfMoves table([] {
        UsePayload("wild_rush", R"({"LevelStart": 20})");  // so that no pouch adds cards
        Player().LevelWinStreak = 6;
        Player().UserEventProgressList->SkyDash = MakeShared<SkyDashEventUserProgress>();
        Player().UserEventProgressList->SkyDash->CurrentMilestoneRequirementAchieved = 2;
        Player().UserEventProgressList->SkyDash->IsXLVersionRunning = true;
    });
    Game& game = table.game;
    EXPECT_FALSE(game.Sees("GiveUpItemsCollection"));
    Heard();
    EXPECT_TRUE(game.Sees("6/6"));
    EXPECT_TRUE(game.Until([&] { return game.Sees("0/6"); }, 2));
    EXPECT_EQ(std::ranges::count(Heard(), "WildrushFill"), 6);
    EXPECT_TRUE(game.Until([&] { return game.Sees("SkyDashDogSkeleton"); }, 2));
    game.Pass(0.9);
    EXPECT_TRUE(game.Sees("SkydashXLBG"));
    game.Picture("offer-sky-dash.png");
    EXPECT_TRUE(game.Until([&] { return game.Sees("6/6"); }, 3));

    game.Tap("CloseBtn"), game.Pass(1);
    EXPECT_TRUE(game.Sees("GiveUpItemsCollection"));
    EXPECT_FALSE(game.Sees("Bar") || GivingUp::Instance->isUserLost);
    game.Tap("CloseBtn");
    EXPECT_TRUE(game.Until([&] { return game.Sees("GameOver"); }));
}

// For a player with a win streak, who can win the puzzle until that many days from today.
static void OfferInTheDogsPuzzle(Game& game, int daysLeft) {
    UsePayload("wild_rush", R"({"LevelStart": 5})");
    Player().LevelWinStreak = 2;
    Player().shouldShowDaviLostPopup = Player().hasUserSeenPlayOnPopup = true;
    Player().DaviDailyPuzzleProgress = MakeShared<FirebaseData::DaviDailyPuzzleProgress>();
    Player().DaviDailyPuzzleProgress->StreakChanceDateLimit = GameClock::Now().AddDays(daysLeft).ToText("yyyy-MM-dd");
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    PlayOnOffer::Instance->ShowPlayOnPopup("game");
    game.Pass(0.6);
}

TEST(Offer, InTheDogsPuzzleCountsDownAndRisksNoWinStreak) {
    Table table(SideBySide({4, 10}, {1, 7}));
    Game& game = table.game;
    OfferInTheDogsPuzzle(game, 2);
    EXPECT_TRUE(game.Sees("You may lose your daily streak\nclear the puzzle before time runs out"));
    EXPECT_TRUE(game.Sees("DaviCountdown/NormalText"));
    EXPECT_FALSE(game.Sees("Bar"));
    game.Picture("offer-dog.png");
    DaviTimer::OnTimerExpired();
    game.Pass(1.5);
    EXPECT_TRUE(game.Sees("Over") && game.Sees("TimerOverText"));
    EXPECT_FALSE(game.Sees("DaviCountdown/NormalText"));
    game.Picture("offer-dog-over.png");

    game.Tap("CloseBtn");
    EXPECT_TRUE(game.Until([&] { return game.Sees("GameOver"); }));
    EXPECT_EQ(table.Rules().Current_Game_State, Game_States::OVER);
    EXPECT_FALSE(Player().shouldShowDaviLostPopup);
    EXPECT_NE(ProcessConfig::Instance->UpdateScoreForWildRush, WinOrLose::LOSE);
}

TEST(Offer, GivenUpAfterTheDogsLastDayLeavesTheLevelAtOnce) {
    Table table(SideBySide({4, 10}, {1, 7}));
    OfferInTheDogsPuzzle(table.game, 0);
    const Ref<BoardManager> board = BoardManager::Instance;
    table.game.Tap("CloseBtn");
    EXPECT_TRUE(table.game.Until([] { return PlayingHandle::Instance->IsLevelFailed; }));
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);  // what comes next is no puzzle
    EXPECT_TRUE(table.game.Until([&] { return !board && !ProcessConfig::Instance->IsSceneUpdating; }));
}

TEST(Offer, TheShortFormPlaysOnAsWell) {
    Table table(SideBySide({4, 10}, {1, 7}), [] { UseNoBuyIn(false); });
    const Ref<SceneObject> popup = PlayOnOffer::Instance->PlayOnCanvas;
    Player().hasUserSeenPlayOnPopup = true;
    popup->Get<PlayOnPopup>()->EnableOptions(false);
    Extends::OpenPopup(popup);
    table.game.Pass(0.5);
    table.game.Tap("Plus5Button");
    EXPECT_TRUE(table.game.Until([&] { return table.Board().Deck_Cards.Count() == 6; }));
}
