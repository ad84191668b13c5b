/*
 * Taps cards in real levels and checks how a match judges them: which card may go on the waste
 * card, what holds it back, and how a run of plays fills the streak meter. Both fixtures start
 * level 11 and rewrite cards with Become just before a move, so that the outcome does not hang on
 * the deal. The verdicts are then read from the counters and singletons of the running level, at
 * moments picked by calls of Pass.
 */
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/drape/Drapes.h"
#include "game/specials/freeze/Ice.h"
#include "tests/game/match/LevelTest.h"

// The first open table card is tapped, whatever it and the waste card are made.
struct MoveRule : LevelTest {
    Ref<Card> tapped;

    MoveRule() {
        Start(11);
        tapped = OpenCard();
        for (const Ref<Card>& card : Board().Map_Cards)
            if (card != tapped) Become(*card, "2S");
    }

    // "played", "refused" or "ignored".
    std::string Tap(const char* card, const char* waste) {
        Become(*tapped, card);
        Become(*Match().Head_Card, waste);
        return Judge();
    }
    std::string Judge() {
        // The counters are read before the tap because its verdict shows only as a change in one
        // of them; if neither changes, the tap was ignored.
        int moves = Match().moveNumber, refused = Match().invalidMoveCount;
        tapped->Map_Card_Clicked();
        return Match().moveNumber != moves ? "played" : Match().invalidMoveCount != refused ? "refused" : "ignored";
    }
};

TEST_F(MoveRule, NeighboursArePlayed) {
    EXPECT_EQ(Tap("QH", "AS"), "refused");
    EXPECT_EQ(Tap("7H", "7S"), "refused");
    Special::On<Ice>(*tapped);
    EXPECT_EQ(Tap("3H", "W"), "refused");
    tapped->Get<Ice>()->TakeOff();
    // With the plus, a card two ranks away still matches: the king is three above the ten and
    // refused, the queen two above and played.
    EXPECT_EQ(Tap("KH", "10S+"), "refused");
    EXPECT_EQ(Match().GetInvalidMoveCount(), 4);
    EXPECT_EQ(AnalyticsSDK::Reported("game_move").back().Properties.kingdom, "invalid");
    // Comes last because a played card leaves the table, while a refused one can be tapped again.
    EXPECT_EQ(Tap("QH", "10S+"), "played");
}

TEST_F(MoveRule, AClothIsLiftedByItsSuit) {
    Drape& cloth = Special::On<Drape>(*tapped);
    cloth.colorCardType = ColorCardTypes::Diamonds;
    EXPECT_EQ(Tap("3S", "9H"), "refused");
    cloth.colorCardType = ColorCardTypes::ClubsandSpades;
    for (const char* waste : {"9S", "9C", "BW", "5Cb", "JS+", "W"}) {
        // Stops the lift begun in the previous round, since a tap during a lift is ignored. The
        // heart on the table stays the same throughout: the waste card decides, whatever its rank.
        Drapes::Instance->StopTasks();
        Tap("3H", waste);
        EXPECT_TRUE(Drapes::IsColorCardAnimationRunning) << waste;
    }
    EXPECT_EQ(Judge(), "ignored");  // while another is lifted
}

// Both would match the old waste card.
TEST_F(MoveRule, TwoQuickTapsPlayOneCard) {
    Ref<Card> second = Board().Map_Cards.Find([&](const Ref<Card>& card) { return !card->Is_Folded && card != tapped; });
    Become(*tapped, "8S");
    Become(*second, "8H");
    Become(*Match().Head_Card, "7H");
    int cards = Board().GetMapCardCount();
    // Three clicks with no frame between them may take only one card, and it has to be the one
    // clicked first.
    tapped->Card_Click();
    second->Card_Click();
    tapped->Card_Click();
    game.Pass(1);
    EXPECT_EQ(Board().GetMapCardCount(), cards - 1);
    EXPECT_EQ(Match().Head_Card, tapped);
    EXPECT_EQ(Match().moveNumber, 2);

    // In the next frame, the second is judged against the first.
    Become(*second, "9H");
    // The 8H could not go on the 8S that is now the waste card, but a 9H can.
    second->Card_Click();
    game.Pass(0.1);
    EXPECT_EQ(Match().Head_Card, second);
}

// ---- Streaks ----

struct Streaks : LevelTest {
    Streaks() { Start(11); }

    void PlayCards(int count) {
        for (int i = 0; i < count; ++i) {
            Ref<Card> card = OpenCard();
            Become(*card, "3S");
            // The waste card is reset each time, as the 3S just played has taken its place and
            // another 3S would not match it.
            Become(*Match().Head_Card, "4S");
            Match().Check_Card(card, false);
            game.Pass(0.05);
        }
    }
    void Draw() {
        game.Pass(1);
        Board().Deck_Cards.back()->Card_Click();
        game.Pass(1);
    }
};

TEST_F(Streaks, FiveCardsFillTheMeter) {
    PlayCards(4);
    EXPECT_EQ(StreakMeter::Instance->Streak, 4);
    EXPECT_TRUE(StreakRewardManager::Instance->IsNewStreakStarted);
    PlayCards(1);
    EXPECT_EQ(StreakMeter::Instance->Streak_Total, 1);
    EXPECT_TRUE(LevelManipulator::Instance->Is_Streak_Reached);
    PlayCards(2);  // while the full meter celebrates
    EXPECT_EQ(StreakMeter::Instance->Streak, 5);
    EXPECT_EQ(StreakMeter::Instance->GetPendingStreak(), 2);
    // Once the celebration ends, the meter starts again from the two cards held back, so seven
    // plays give one full meter and a streak of 2.
    game.Pass(0.5);
    EXPECT_EQ(StreakMeter::Instance->Streak, 2);
    EXPECT_EQ(StreakMeter::Instance->GetPendingStreak(), 0);
    EXPECT_EQ(StreakMeter::Instance->Streak_Total, 1);
}

TEST_F(Streaks, ADrawEndsTheRun) {
    PlayCards(3);
    EXPECT_EQ(PlayingScore::StreakCount(), 3);
    Draw();
    EXPECT_EQ(StreakMeter::Instance->Streak, 0);
    EXPECT_EQ(PlayingScore::StreakCount(), 0);
}

TEST_F(LevelTest, ALevelCanBeginAnew) {
    Start(11);
    // This reference turns false once the old manager is destroyed, which tells the new level from
    // the one being left.
    const Ref<GameManager> before = GameManager::Instance;
    const Ref<Card> card = OpenCard();
    Match().Run(Match().Scale_Animation(card, 1.5f));
    game.Pass(0.3);
    EXPECT_NEAR(card->Object().Scale().x, 1.5f, 0.1f);
    game.Pass(0.6);
    EXPECT_FLOAT_EQ(card->Object().Scale().x, 1);

    Match().RestartGame();
    EXPECT_TRUE(game.Until([&] { return !before && GameManager::Instance && OpenCard(); }, 20));
}
