#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/GameUIManager.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/store/Shopping.h"

using namespace Powers;
using enum FTUENames;

namespace {

FirstTimeUserInterface& Tutorial() { return *FirstTimeUserInterface::Instance; }

bool CanReach(const Card& card) { return Taps::WouldReach(card.Object(), card.Object().ToWorld({})); }

// The table's level once more, up to the tutorial that the player hasn't seen.
void DealAgainFor(Table& table, FTUENames name) {
    SeenTutorials::Forget(name);
    Templates::MakeScene("Scenes/ZovOrazi");
    ASSERT_TRUE(table.game.Until([] { return Tutorial().IsTutorialProcessing; }, 20));
}

bool IsPlayed(Table& table) { return table.Rules().Current_Game_State == Game_States::PLAY; }

std::string LastTaught() { return AnalyticsSDK::Reported("ftue").back().Properties.analyticsClass.value_or(""); }

}

TEST(Tutorial, TheFirstLevelWaitsForTheOneCardThatItShows) {
    Table table(1);
    DealAgainFor(table, MATCH_CARD);
    Input::Tap({0, 400});
    table.game.Pass(15);
    EXPECT_TRUE(Tutorial().IsTutorialProcessing);
    EXPECT_FALSE(CanReach(*table.Board().Deck_Cards.back()));
    EXPECT_EQ(LastTaught(), "valid_match");

    Play(table, 12);
    EXPECT_EQ(table.Waste().Card_Index, 12);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
    EXPECT_TRUE(SeenTutorials::Has(MATCH_CARD));
    EXPECT_TRUE(table.PlayToTheEnd());
}

TEST(Tutorial, AnIntroductionEndsByATapOrWhenItWasReadAndLeavesItsCardsAsTheyWere) {
    for (const bool isTapped : {true, false}) {
        Table table(51);
        DealAgainFor(table, DOUBLE_VALUE_CARD);
        const SceneObject& card = table.At(20)->Object();
        table.game.Pass(isTapped ? 1 : 10);
        EXPECT_FALSE(IsPlayed(table));
        EXPECT_NEAR(card.Scale().x, 1.45f, 0.001f);
        EXPECT_EQ(LastTaught(), "double_value_cards");

        if (isTapped) Input::Tap(card.ToWorld({}));
        EXPECT_TRUE(table.game.Until([&] { return IsPlayed(table); }, 2));
        EXPECT_NEAR(card.Scale().x, 1.35f, 0.001f);
        EXPECT_FALSE(card.Get<Canvas>());
        EXPECT_TRUE(SeenTutorials::Has(DOUBLE_VALUE_CARD));
    }
}

TEST(Tutorial, RequestsWaitForEachOtherAndASecondStepFollowsItsFirst) {
    Table table(Row(7, 5));
    for (const FTUENames name : {TRAIN_TRACKS, TRAIN_STATIONS, LOCK_AND_KEY_CARD}) SeenTutorials::Forget(name);
    for (const FTUENames name : {TRAIN_TRACKS, PLUS_CARD, PIRATE_CARD, LOCK_AND_KEY_CARD}) Tutorial().ShowFTUE(name);
    const Ref<SceneObject> box = Tutorial().Object().Find("FTUEParentV2/TipBox");
    const float wide = box->Size().x;

    for (const auto [name, width] : {std::pair{TRAIN_TRACKS, wide}, {TRAIN_STATIONS, wide}, {LOCK_AND_KEY_CARD, wide - 100}}) {
        table.game.Pass(0.6);
        EXPECT_FALSE(SeenTutorials::Has(name));
        EXPECT_EQ(box->Size().x, width);
        table.game.Tap("BackgroundButton");
        Tutorial().CloseFTUE();
        table.game.Pass(0.6);
        EXPECT_TRUE(SeenTutorials::Has(name));
    }
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
    EXPECT_EQ(box->Size().x, wide);
    EXPECT_EQ(AnalyticsSDK::Reported("ftue").size(), 3u);
}

TEST(Tutorial, TheTicketTipKeepsTheLevelWaitingAndNeverHoldsUpOneThatGoesOn) {
    for (const Game_States state : {Game_States::PAUSE, Game_States::RESTORE}) {
        Table table(Row(7, 5));
        SeenTutorials::Forget(TRAIN_RACE_TICKET);
        table.Rules().Current_Game_State = state;
        table.Board().isRestoring = state == Game_States::RESTORE;
        Tutorial().ShowAfterTheDeal({TRAIN_RACE_TICKET});
        table.game.Pass(2);
        ASSERT_EQ(Tutorial().IsTutorialProcessing, state == Game_States::PAUSE);
        if (state == Game_States::PAUSE) {
            EXPECT_FALSE(IsPlayed(table));
            table.game.Picture("tip-tickets.png");
            table.game.Tap("TipShade");
            table.game.Pass(1);
        }
        EXPECT_TRUE(IsPlayed(table));
        EXPECT_FALSE(table.Board().isRestoring);
    }
}

TEST(Tutorial, TheTicketTipStaysAtTheMeterInAWindowThatChanges) {
    Table table(Row(7, 5));
    SeenTutorials::Forget(TRAIN_RACE_TICKET);
    table.Rules().Current_Game_State = Game_States::PAUSE;
    Tutorial().ShowAfterTheDeal({TRAIN_RACE_TICKET});
    table.game.Pass(2);
    const Ref<SceneObject> meter = GameUIManager::Instance->Streaks;
    const float before = meter->WorldPosition().y;
    const Vector2 size = Screen::Size();
    Screen::Resize(1024, 768);
    Ui::Arrange();
    table.game.Pass(0.1);
    EXPECT_GT(meter->WorldPosition().y, before + 100);
    EXPECT_NEAR(Tutorial().TrainRaceTip->WorldPosition().y, meter->WorldPosition().y, 0.01f);
    Screen::Resize(int(size.x), int(size.y));
}

TEST(Tutorial, TheTaughtWildCardIsFreeAlsoForOneWhoHasNothing) {
    Table table(3);
    SeenTutorials::Forget(WILD_CARD);
    Wilds() = Coins() = 0;
    Tutorial().ShowFTUE(WILD_CARD);
    table.game.Pass(1);
    EXPECT_TRUE(table.game.Sees("WildCardBadge/Free"));
    PlayWild(table);
    EXPECT_TRUE(table.Waste().Is_WildCard);
    EXPECT_EQ(std::pair(Wilds(), Coins()), std::pair(0, 0));
}

TEST(Tutorial, AMissedMatchTeachesUndoOnce) {
    Table table(Row(7, 5));
    SeenTutorials::Forget(UNDO_CARD);
    Play(table, 0);
    EXPECT_FALSE(table.game.Sees("UndoBtn"));
    Draw(table);
    EXPECT_EQ(LastTaught(), "undo");
    EXPECT_FALSE(CanReach(*table.Board().Deck_Cards.back()));
    Undo(table);
    EXPECT_EQ(table.Waste().Card_Index, 0);
    EXPECT_TRUE(Player().IsUndoActivated);
    Draw(table);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
}

TEST(Tutorial, TheUndoTipLetsGoOfAPlayerWhoCannotUndo) {
    for (const bool isPoor : {true, false}) {
        Table table(Row(7, 5));
        SeenTutorials::Forget(UNDO_CARD);
        Undos() = Coins() = 0;
        Draw(table);
        ASSERT_TRUE(Tutorial().IsTutorialProcessing);
        if (isPoor)
            Undo(table);
        else
            UndoManager::Instance->Clear_UndoData();
        if (isPoor) Shopping::LeaveStore(table.game);
        EXPECT_TRUE(CanReach(*table.Board().Deck_Cards.back()));
    }
}

TEST(Tutorial, WithBuyInTheFirstEmptyTalonTeachesPlusFive) {
    Table table(Row(1, 1, R"("TalonSequence": [8, 0])"));
    UseNoBuyIn(false);
    SeenTutorials::Forget(EXTRA_CARD);
    Draw(table);
    table.game.Pass(1);
    table.game.Picture("tip-plus-five.png");
    EXPECT_EQ(LastTaught(), "extra_talon");
    table.game.Tap("+5_Btn");
    Rest(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 5);
    EXPECT_TRUE(Player().IsExtraCardsActivated);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
}

TEST(Tutorial, PlusFiveIsNotTaughtOnATalonThatTheTaughtUndoFillsAgain) {
    Table table(Row(1, 1, R"("TalonSequence": [8, 0])"));
    UseNoBuyIn(false);
    Become(*table.Rules().Head_Card, "3H");
    for (const FTUENames name : {UNDO_CARD, EXTRA_CARD}) SeenTutorials::Forget(name);
    Draw(table);
    Undo(table);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
    EXPECT_TRUE(CanReach(*table.At(0)));
}
