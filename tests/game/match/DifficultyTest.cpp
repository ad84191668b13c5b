#include <set>

#include "engine/data/Random.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelBalancing.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"
#include "tests/game/match/LevelTest.h"

// Only these cards lie open; another one gets its value.
struct CardValues : LevelTest {
    Ref<Card> chosen;

    CardValues() {
        Start(11);
        chosen = Board().Map_Cards.back();
    }

    void Table(const char* waste, std::initializer_list<const char*> open, const char* dealt = "7S") {
        for (const Ref<Card>& card : Board().Map_Cards) card->Is_Folded = true;
        int next = 0;
        for (const char* text : open) {
            Ref<Card> card = Board().Map_Cards[next++];
            Become(*card, text);
            card->Is_Folded = false;
        }
        Become(*Match().Head_Card, waste);
        Become(*chosen, dealt);
    }

    // All ranks that many draws give it.
    template <class Rule>
    std::set<int> RanksBy(Rule rule) {
        std::set<int> ranks;
        int dealt = chosen->Card_Number();
        for (int seed = 0; seed < 300; ++seed) {
            Random::Seed(seed);
            chosen->SetCard_Number(dealt);
            rule();
            ranks.insert(chosen->Card_Number());
        }
        return ranks;
    }
};

using Ranks = std::set<int>;

TEST_F(CardValues, ATurnedCardGoesOnWithTheBestRun) {
    auto best = [this] { Easy_LevelManipulator::Instance->Map_Best_Match_Card(chosen); };
    Table("7H", {"5S", "9S"});
    EXPECT_EQ(RanksBy(best), Ranks{6});
    Table("7H", {"9S"});
    EXPECT_EQ(RanksBy(best), Ranks{8});
    Table("AH", {"QS"});
    EXPECT_EQ(RanksBy(best), Ranks{13});
    Table("7H", {"AS", "2S", "3S", "JS", "QS"});  // nothing near: below the longest run
    EXPECT_EQ(RanksBy(best), Ranks{13});
    Table("7H", {"8S", "9S", "10S"}, "3S");  // one card matches: behind the run that it opens
    EXPECT_EQ(RanksBy(best), Ranks{11});
    Table("7H", {"8S", "6S"}, "3S");
    EXPECT_EQ(RanksBy(best), Ranks{3});
}

TEST_F(CardValues, ATurnedCardOpensNoPlay) {
    auto useless = [this] { Hard_LevelManipulator::Instance->Map_Non_Matching_Card(chosen); };
    Table("7H", {"6S", "5S", "4S"}, "9S");
    EXPECT_EQ(RanksBy(useless), Ranks{9});
    // 3 to 8 could be played: one of the others, and none that is shown.
    Table("7H", {"6S", "5S", "4S"}, "3S");
    EXPECT_EQ(RanksBy(useless), (Ranks{1, 2, 9, 10, 11, 12, 13}));
}

TEST_F(CardValues, ATurnedCardExtendsAShortRun) {
    auto shortRun = [this] { Medium_LevelManipulator::Instance->Map_Random_Match_Card(chosen); };
    Board().Deck_Cards.resize(3);
    Table("7H", {"8S", "9S"}, "3S");
    EXPECT_EQ(RanksBy(shortRun), Ranks{10});
    Table("7H", {"8S", "9S", "10S"}, "3S");  // long enough
    EXPECT_EQ(RanksBy(shortRun), Ranks{3});
}

TEST_F(CardValues, AnOlderDrawHelpsOnceAndIsUselessFourTimes) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    Table("7H", {"2S", "3S"});
    EXPECT_EQ(RanksBy([&] {
                  difficulty.Manipulate_Draw_Card = true;
                  Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(chosen);
              }),
              Ranks{1});
    EXPECT_EQ(RanksBy([&] {
                  difficulty.Manipulate_Draw_Card = true;
                  Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(chosen);
              }),
              (Ranks{1, 2, 3, 4}));
    difficulty.Manipulate_Draw_Card = false;
    Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(chosen);
    Become(*chosen, "2S");
    int last = 0;
    for (int i = 0; i < 4; ++i) {
        chosen->SetCard_Number(2);
        Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(chosen);
        EXPECT_FALSE((Ranks{1, 2, 3, 4, 7, last}).contains(chosen->Card_Number()));
        last = chosen->Card_Number();
    }
    chosen->SetCard_Number(2);
    Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(chosen);
    EXPECT_EQ(chosen->Card_Number(), 2);
}

// ---- Karma ----

TEST_F(CardValues, DrawnCardsMatchNothingOrTheLongestRun) {
    TalonCardManipulation& talon = *TalonCardManipulation::Instance;
    FirebaseData::GetTalonKarmaData()->TalonKarma.clear();
    Table("7H", {"5S", "5C", "6S"}, "4S");
    EXPECT_EQ(RanksBy([&] { talon.SetBestMatchingCard(chosen, 0); }), Ranks{4});
    EXPECT_EQ(RanksBy([&] {
                  LevelManipulator::Instance->LastManipulated_CardNumber = -1;
                  talon.SetNonMatchingCard(chosen);
              }),
              (Ranks{1, 2, 3, 8, 9, 10, 11, 12, 13}));
    Table("7H", {"5S", "6S"}, "KS");
    EXPECT_EQ(RanksBy([&] { talon.SetRandomMatchingCard(chosen, 0); }), (Ranks{4, 5, 6, 7}));
}

TEST_F(CardValues, UselessDrawsAddUpToKarma) {
    TalonCardManipulation& talon = *TalonCardManipulation::Instance;
    FirebaseData::GetTalonKarmaData()->TalonKarma = {{3, 1, 0.5f, "RANDOM_MATCH"}};
    Table("7H", {"2S"}, "KS");
    for (int i = 0; i < 3; ++i) talon.SetNonMatchingCard(chosen);
    EXPECT_EQ(talon.karmaCount, 3);
    EXPECT_EQ(talon.NonMatchCards, 3);
    talon.SetNonMatchingCard(chosen);
    EXPECT_TRUE(talon.isKarmaRoll);
    EXPECT_EQ(talon.lastCardMatchType, "random_match");
    EXPECT_TRUE(chosen->Card_Number() == 1 || chosen->Card_Number() == 3);
    EXPECT_EQ(talon.karmaCount, 1);
    EXPECT_EQ(talon.NonMatchCards, 3);
}

// ---- The ease of a level ----

struct AttemptEase : LevelTest {
    LevelManipulator& Difficulty() { return *LevelManipulator::Instance; }
};

TEST_F(AttemptEase, ARetryIsDealtMoreKindly) {
    Start(30);
    EXPECT_EQ(Difficulty().SelectedEase, LevelEase::MediumHard);
    int attempt = ServerDataConfig::CurrentLevelAttempts();
    ServerDataConfig::Data()->CurrentData->LevelRetriesCount = 1;
    Start(30);
    EXPECT_EQ(Difficulty().LevelBalanceMode, LevelEase::MediumHard);
    EXPECT_EQ(Difficulty().SelectedEase, LevelEase::Medium);
    EXPECT_EQ(ServerDataConfig::Data()->CurrentData->LastBalanceMode, LevelEase::MediumHard);
    EXPECT_EQ(ServerDataConfig::CurrentLevelAttempts(), attempt + 1);
}

TEST_F(AttemptEase, AWildCardAfterAMistakeMakesItEasierOnce) {
    Start(30);
    Difficulty().OnWildCardMistakeManipulate();
    EXPECT_EQ(Difficulty().SelectedEase, LevelEase::MediumHard);
    PlayingScore::Instance->AddMistake();
    Difficulty().OnWildCardMistakeManipulate();
    Difficulty().OnWildCardMistakeManipulate();
    EXPECT_EQ(Difficulty().SelectedEase, LevelEase::Medium);
    EXPECT_EQ(PlayingScore::CurrentMistake(), 0);
}

// ---- For developers ----

TEST_F(CardValues, TheOpenCardsAreAnalysed) {
    LevelBalancing& table = *LevelBalancing::Instance;
    Table("7H", {"5S", "KS", "6S", "5C", "5H"});
    table.Analyse();
    EXPECT_EQ(table.TotalCardIndex, (List<int>{5, 13, 6, 5, 5}));
    EXPECT_EQ(table.DuplicateCardIndex, List<int>{5});
    EXPECT_EQ(table.TripleCardIndex, List<int>{5});
    EXPECT_EQ(table.SequenceIndices, (List<List<int>>{{5, 6}, {13}}));
    EXPECT_EQ(table.MatchCards, (List<int>{1, 4, 5, 6, 7, 12}));
}
