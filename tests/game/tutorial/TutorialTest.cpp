/*
 * Plays levels in which tutorials come up and checks that each appears when it is needed, holds
 * back what would disturb it and then lets the level go on. To start one, a test forgets that it
 * was seen and then deals again, asks for it or plays up to it; the forgetting has to come first,
 * since a seen tutorial isn't shown. Serve replaces the remote list, and PlayToTheEnd carries a
 * level on until it is won or time runs out. All of this works on the one FirstTimeUserInterface
 * instance.
 */
#include <gtest/gtest.h>

#include <fmt/ranges.h>

#include "engine/content/Templates.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/developer/HintPlayer.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"
#include "tests/game/store/Shopping.h"

using namespace Powers;
using enum FTUENames;

namespace {

FirstTimeUserInterface& Tutorial() { return *FirstTimeUserInterface::Instance; }

// Asks about a tap on the card's own origin, so the answer is also false where something else lies
// over the card and would take the tap.
bool CanReach(const Card& card) { return Taps::WouldReach(card.Object(), card.Object().ToWorld({})); }

// The table's level once more, up to the tutorial that the player hasn't seen.
void DealAgainFor(Table& table, FTUENames name) {
    SeenTutorials::Forget(name);
    Templates::MakeScene("Scenes/ZovOrazi");
    // A failed ASSERT leaves just this function, and the test that called it goes on.
    ASSERT_TRUE(table.game.Until([] { return Tutorial().IsTutorialProcessing; }, 20));
}

bool IsPlayed(Table& table) { return table.Rules().Current_Game_State == Game_States::PLAY; }

// The remote config has these tutorials for level 12, and the others that every list must have for other levels.
void Serve(const std::vector<FTUENames>& names) {
    std::vector<std::string> tutorials;
    // Forgets the tutorial as well as listing it, so that it can be shown again even if an earlier
    // part of the test has taught it.
    const auto add = [&](FTUENames name, int level) {
        SeenTutorials::Forget(name);
        tutorials.push_back(fmt::format(R"({{"FtueName":"{}","Level":{},"FtueText":"Look!","FtueType":"{}","CardIndex":[2]}})",
                                        NameOf(name), level, name == MATCH_CARD ? "ACTION" : "TIMED"));
    };
    for (const FTUENames name : names) add(name, 12);
    // The required tutorials that names lacks go to level 3, where they can't come up in level 12.
    for (const FTUENames name : {MATCH_CARD, DRAW_CARD, STREAK_INTRO})
        if (std::ranges::find(names, name) == names.end()) add(name, 3);
    // This writes the list and nothing more, so it has to run before the level starts. The tests
    // therefore hand Serve to Table as a preparation.
    FromJson(fmt::format(R"({{"FTUEConfigV2":[{}]}})", fmt::join(tutorials, ",")), *FirebaseConfig::Instance->FirebaseStaticData);
}

// Does what the tutorials want, and else plays by the game's own hints.
bool PlayToTheEnd(Table& table) {
    // Gives up after about 200 rounds of 0.3 seconds. A card that can't be reached isn't tapped
    // and the round just waits, so a tutorial that never lets go ends in false and not in an
    // endless loop.
    for (double waited = 0; waited < 60 && !HintPlayer::IsWon(); waited += 0.3) {
        if (!HintPlayer::FollowTutorial() && !HintPlayer::IsWon())
            if (const Ref<Card> card = HintPlayer::NextCard(); card && CanReach(*card)) table.Tap(*card);
        table.game.Pass(0.3);
    }
    return HintPlayer::IsWon();
}

// Needs at least one reported "ftue" event, because back() may not be called on an empty list.
std::string LastTaught() { return AnalyticsSDK::Reported("ftue").back().Properties.analyticsClass.value_or(""); }

}

TEST(Tutorial, TheFirstLevelWaitsForTheOneCardThatItShows) {
    Table table(1);
    DealAgainFor(table, MATCH_CARD);
    // Neither a tap elsewhere nor 15 seconds of waiting may end this tutorial, and the talon stays
    // out of reach meanwhile.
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
        // Without a tap the introduction must still be there after 10 seconds and end by itself
        // within the next 2.
        table.game.Pass(isTapped ? 1 : 10);
        EXPECT_FALSE(IsPlayed(table));
        EXPECT_NEAR(card.Scale().x, 1.45f, 0.001f);
        EXPECT_EQ(LastTaught(), "double_value_cards");

        if (isTapped) Input::Tap(card.ToWorld({}));
        EXPECT_TRUE(table.game.Until([&] { return IsPlayed(table); }, 2));
        // The card is enlarged from 1.35 to 1.45 while it is introduced. Afterwards its size must
        // be back and no Canvas may be left on it.
        EXPECT_NEAR(card.Scale().x, 1.35f, 0.001f);
        EXPECT_FALSE(card.Get<Canvas>());
        EXPECT_TRUE(SeenTutorials::Has(DOUBLE_VALUE_CARD));
    }
}

TEST(Tutorial, RequestsWaitForEachOtherAndASecondStepFollowsItsFirst) {
    Table table(Row(7, 5));
    for (const FTUENames name : {TRAIN_TRACKS, TRAIN_STATIONS, LOCK_AND_KEY_CARD}) SeenTutorials::Forget(name);
    // Four requests lead to three tutorials: PLUS_CARD and PIRATE_CARD weren't forgotten and are
    // passed over, while TRAIN_STATIONS comes unasked as the second step of TRAIN_TRACKS.
    for (const FTUENames name : {TRAIN_TRACKS, PLUS_CARD, PIRATE_CARD, LOCK_AND_KEY_CARD}) Tutorial().ShowFTUE(name);
    const Ref<SceneObject> box = Tutorial().Object().Find("FTUEParentV2/TipBox");
    const float wide = box->Size().x;

    // The box is 100 narrower for LOCK_AND_KEY_CARD and must get its full width back after it.
    for (const auto [name, width] : {std::pair{TRAIN_TRACKS, wide}, {TRAIN_STATIONS, wide}, {LOCK_AND_KEY_CARD, wide - 100}}) {
        table.game.Pass(0.6);
        EXPECT_FALSE(SeenTutorials::Has(name));
        EXPECT_EQ(box->Size().x, width);
        // The closing is asked for twice, by the tap and by the call, and must still end just one
        // tutorial. Otherwise the next name in the list would already be over.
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
    // A paused level waits for the tip and plays on after the tap on its shade. A level that is
    // being restored gets no tip and must be in play after the same 2 seconds.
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
    const Ref<SceneObject> meter = StreakMeter::Instance->Streaks;
    const float before = meter->WorldPosition().y;
    // Kept to put the window back at the end, since the size belongs to the whole program and not
    // to this table.
    const Vector2 size = Screen::Size();
    Screen::Resize(1024, 768);
    Ui::Arrange();
    table.game.Pass(0.1);
    // First makes sure that the meter has really moved, as the comparison of the two heights would
    // otherwise prove little.
    EXPECT_GT(meter->WorldPosition().y, before + 100);
    EXPECT_NEAR(Tutorial().TrainRaceTip->WorldPosition().y, meter->WorldPosition().y, 0.01f);
    Screen::Resize(int(size.x), int(size.y));
}

TEST(Tutorial, TheTaughtWildCardIsFreeAlsoForOneWhoHasNothing) {
    Table table(3);
    SeenTutorials::Forget(WILD_CARD);
    // With nothing but fives on the table and a 9 on the waste pile, no card fits and the wild
    // card is needed.
    for (const Ref<Card>& card : table.Board().Map_Cards) Become(*card, "5S");
    Become(*table.Rules().Head_Card, "9S");
    Wilds() = Coins() = 0;
    Tutorial().ShowFTUE(WILD_CARD);
    table.game.Pass(1);
    EXPECT_TRUE(table.game.Sees("WildCardBadge/Free"));
    PlayWild(table);
    EXPECT_TRUE(table.Waste().Is_WildCard);
    // Both were 0 before, so the taught card was neither taken from the stock nor paid for.
    EXPECT_EQ(std::pair(Wilds(), Coins()), std::pair(0, 0));
}

TEST(Tutorial, AMissedMatchTeachesUndoOnce) {
    Table table(Row(7, 5));
    SeenTutorials::Forget(UNDO_CARD);
    Play(table, 0);
    EXPECT_FALSE(table.game.Sees("UndoBtn"));
    // The 5 lies on the waste pile and the 6 on the table would fit, so this draw misses a match.
    Draw(table);
    EXPECT_EQ(LastTaught(), "undo");
    EXPECT_FALSE(CanReach(*table.Board().Deck_Cards.back()));
    Undo(table);
    EXPECT_EQ(table.Waste().Card_Index, 0);
    EXPECT_TRUE(Player().IsUndoActivated);
    // The same miss again brings no tutorial, because undo now counts as seen.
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
        // There are two ways to be unable to undo. Without undos and coins the attempt opens the
        // store, which is left again without a purchase; in the other case there is no move left
        // to take back. After both, the talon must be within reach.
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
    // This draw empties the talon, which brings up the tip. Its button must then put five cards
    // there.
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
    // The draw gives a reason for both tutorials. Undo comes first and puts the card back, so
    // EXTRA_CARD has lost its reason and mustn't follow.
    for (const FTUENames name : {UNDO_CARD, EXTRA_CARD}) SeenTutorials::Forget(name);
    Draw(table);
    Undo(table);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
    EXPECT_TRUE(CanReach(*table.At(0)));
}

// Whatever the remote config lists for a level, in whatever order.
struct AServedTutorial : testing::TestWithParam<std::vector<FTUENames>> {};

TEST_P(AServedTutorial, NeverStopsALevel) {
    // A 5, a 9 and a Queen: on the Ace none fits, on the 4 the first does.
    constexpr auto draws = R"("TalonSequence":[10,3,10,3,7,0],"NumberOfDeckCards":6,"DeckFirstCard":)";
    // These numbers are one less than the rank, so 0 is an Ace and 3 a 4. The talon thus holds a
    // match for each card: a 4 for the 5, an 8 for the 9 and a Jack for the Queen.
    for (const char* waste : {"0", "3"}) {
        Table table(Spread({5, 9, 12}, draws + std::string(waste)), [] { Serve(GetParam()); });
        EXPECT_TRUE(PlayToTheEnd(table)) << "on " << waste;
    }
}
INSTANTIATE_TEST_SUITE_P(All, AServedTutorial,
                         testing::Values(std::vector{UNDO_CARD}, std::vector{EXTRA_CARD}, std::vector{TRAIN_RACE_TICKET},
                                         std::vector{STREAK_INTRO}, std::vector{MATCH_CARD}, std::vector{DRAW_CARD},
                                         std::vector{WILD_CARD, DRAW_CARD}, std::vector{TRAIN_STATIONS, DRAW_CARD}));

TEST(Tutorial, TheTalonIsShownAsSoonAsItIsNeededAndNotBefore) {
    for (const bool turnsUpUseful : {false, true}) {
        Table table(Spread({2, 5, 9}, R"("NumberOfDeckCards":6,"DeckFirstCard":0)"), [] { Serve({DRAW_CARD}); });
        // The waste pile starts with an Ace, so the 2 fits. On the 2, neither the 5 nor the 9
        // does.
        table.Tap(*table.At(0));
        const auto& flying = ProcessConfig::Instance->MovingCards;
        // Waits for the card to take off before it waits for the landing, since the list is also
        // empty before the flight.
        ASSERT_TRUE(table.game.Until([&] { return !flying.empty(); }, 1) && table.game.Until([&] { return flying.empty(); }, 3));
        // A 3 fits the 2 that has just landed, so the talon isn't needed and must stay hidden
        // together with its tip.
        if (turnsUpUseful) Become(*table.At(1), "3S");
        table.game.Pass(0.8);
        EXPECT_EQ(Tutorial().DrawTip->IsActive(), !turnsUpUseful);
        EXPECT_EQ(table.Board().Deck_Parent->IsActive(), !turnsUpUseful);
    }
}

TEST(Tutorial, ALevelThatComesBackWhereNothingFitsShowsItsTalon) {
    const std::string layout = Spread({2, 5, 9}, R"("TalonSequence":[7,7,3,7,3,0],"NumberOfDeckCards":6,"DeckFirstCard":0)");
    // Used for both runs. Serve forgets DRAW_CARD each time, so the second run may show the tip
    // again.
    const auto prepare = [] {
        UseNoBuyIn(true);
        Serve({DRAW_CARD});
    };
    Game::Live(
        [&](Game& game) {
            Table table(game, layout, prepare);
            // The 2 goes onto the Ace and leaves a 5 and a 9, which don't fit. The level is saved
            // in just this position.
            PlaySlot(table, 0, 3);
            ASSERT_TRUE(Tutorial().DrawTip->IsActive());
            GameStateManager::SaveData();
        },
        Table::Persistent);
    Game::Live(
        [&](Game& game) {
            Table table(game, layout, [&] {
                prepare();
                // The mark of a successful save and the attempt number are set before the level
                // starts, so that it comes back from the saved state.
                Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 1);
                ServerDataConfig::Data()->CurrentData->AttemptNumber = 1;
            });
            // The 2 is still gone, so this is the saved position and no new deal. The tip must
            // come here without any move.
            EXPECT_FALSE(table.At(0)->IsOnTable());
            ASSERT_TRUE(game.Until([] { return Tutorial().DrawTip->IsActive(); }, 3));
            EXPECT_TRUE(PlayToTheEnd(table));
        },
        Table::Persistent);
}

TEST(Tutorial, TheWildCardIsTaughtOnlyWhileNothingFits) {
    Table table(Spread({2, 5, 9}, R"("NumberOfDeckCards":6,"DeckFirstCard":0)"), [] { Serve({WILD_CARD}); });
    // The 2 still fits the Ace, so the request alone shows nothing. The tip comes after the 2 is
    // played, when neither the 5 nor the 9 fits.
    Tutorial().ShowFTUE(WILD_CARD);
    table.game.Pass(0.5);
    EXPECT_FALSE(Tutorial().IsTutorialProcessing);
    table.Tap(*table.At(0));
    EXPECT_TRUE(table.game.Until([] { return Tutorial().WildCardTip->IsActive(); }, 3));
}

TEST(Tutorial, NoCardCanBeDrawnInTheMomentInWhichATipComes) {
    Table table(Spread({2, 5, 9}, R"("NumberOfDeckCards":6,"DeckFirstCard":0)"), [] { Serve({WILD_CARD}); });
    // Counts as seen while the 2 is played, so that the tip doesn't come by itself. Forgotten
    // again, it comes at the very moment of the request.
    SeenTutorials::Add("WILD_CARD");
    PlaySlot(table, 0, 3);
    SeenTutorials::Forget(WILD_CARD);
    Tutorial().ShowFTUE(WILD_CARD);
    ASSERT_TRUE(Tutorial().WildCardTip->IsActive());
    // No time has passed since the tip appeared. The draw must have no effect, and the 2 stays on
    // top of the waste pile.
    table.Draw();
    EXPECT_EQ(&table.Waste(), table.At(0).Get());
}

TEST(Tutorial, WhoMissesTheTutorialOfPlusFiveIsStillOfferedThem) {
    // The list served here has no EXTRA_CARD, so the button has to appear at the empty talon
    // without a tutorial and although IsExtraCardsActivated is false.
    Table table(Row(1, 1, R"("TalonSequence": [8, 0])"), [] { Serve({}); });
    UseNoBuyIn(false);
    Player().IsExtraCardsActivated = false;
    Draw(table);
    EXPECT_TRUE(table.game.Sees("+5_Btn"));
}
