#include <set>

#include "engine/data/Random.h"
#include "game/board/LevelMapData.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/Easy_LevelManipulator.h"
#include "game/match/Hard_LevelManipulator.h"
#include "game/match/LevelBalancing.h"
#include "game/match/LevelManipulator.h"
#include "game/match/Medium_LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/TalonCardManipulation.h"
#include "game/match/ValueRules.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/remoteconfig/TalonKarmaData.h"
#include "game/specials/bomb/Bomb.h"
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
        chosen->SetCard_Number(dealt);
        return ranks;
    }
};

using RankSet = std::set<int>;

TEST_F(CardValues, ATurnedCardGoesOnWithTheBestRun) {
    auto best = [this] { Easy_LevelManipulator::Instance->Map_Best_Match_Card(chosen); };
    Table("7H", {"5S", "9S"});
    EXPECT_EQ(RanksBy(best), RankSet{6});
    Table("7H", {"9S"});
    EXPECT_EQ(RanksBy(best), RankSet{8});
    Table("AH", {"QS"});
    EXPECT_EQ(RanksBy(best), RankSet{13});
    Table("7H", {"AS", "2S", "3S", "JS", "QS"});  // nothing near: below the longest run
    EXPECT_EQ(RanksBy(best), RankSet{13});
    Table("7H", {"8S", "9S", "10S"}, "3S");  // one card matches: behind the run that it opens
    EXPECT_EQ(RanksBy(best), RankSet{11});
    Table("7H", {"8S", "6S"}, "3S");
    EXPECT_EQ(RanksBy(best), RankSet{3});
}

TEST_F(CardValues, ATurnedCardOpensNoPlay) {
    auto useless = [this] { Hard_LevelManipulator::Instance->Map_Non_Matching_Card(chosen); };
    Table("7H", {"6S", "5S", "4S"}, "9S");
    EXPECT_EQ(RanksBy(useless), RankSet{9});
    // 3 to 8 could be played: one of the others, and none that is shown.
    Table("7H", {"6S", "5S", "4S"}, "3S");
    EXPECT_EQ(RanksBy(useless), (RankSet{1, 2, 9, 10, 11, 12, 13}));
}

TEST_F(CardValues, ATurnedCardExtendsAShortRun) {
    auto shortRun = [this] { Medium_LevelManipulator::Instance->Map_Random_Match_Card(chosen); };
    Board().Deck_Cards.resize(3);
    Table("7H", {"8S", "9S"}, "3S");
    EXPECT_EQ(RanksBy(shortRun), RankSet{10});
    Table("7H", {"8S", "9S", "10S"}, "3S");  // long enough
    EXPECT_EQ(RanksBy(shortRun), RankSet{3});
}

TEST_F(CardValues, AnOlderDrawHelpsOnceAndIsUselessFourTimes) {
    LevelManipulator& difficulty = *LevelManipulator::Instance;
    Table("7H", {"2S", "3S"});
    EXPECT_EQ(RanksBy([&] {
                  difficulty.Manipulate_Draw_Card = true;
                  Easy_LevelManipulator::Instance->Set_Best_Matching_For_Card_Draw(chosen);
              }),
              RankSet{1});
    EXPECT_EQ(RanksBy([&] {
                  difficulty.Manipulate_Draw_Card = true;
                  Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(chosen);
              }),
              (RankSet{1, 2, 3, 4}));
    difficulty.Manipulate_Draw_Card = false;
    Medium_LevelManipulator::Instance->Set_Random_Matching_For_Card_Draw(chosen);
    Become(*chosen, "2S");
    int last = 0;
    for (int i = 0; i < 4; ++i) {
        chosen->SetCard_Number(2);
        Hard_LevelManipulator::Instance->Set_Not_Matching_For_Card_Draw(chosen);
        EXPECT_FALSE((RankSet{1, 2, 3, 4, 7, last}).contains(chosen->Card_Number()));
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
    EXPECT_EQ(RanksBy([&] { talon.SetBestMatchingCard(chosen, 0); }), RankSet{4});
    EXPECT_EQ(RanksBy([&] {
                  LevelManipulator::Instance->LastManipulated_CardNumber = -1;
                  talon.SetNonMatchingCard(chosen);
              }),
              (RankSet{1, 2, 3, 8, 9, 10, 11, 12, 13}));
    Table("7H", {"5S", "6S"}, "KS");
    EXPECT_EQ(RanksBy([&] { talon.SetRandomMatchingCard(chosen, 0); }), (RankSet{4, 5, 6, 7}));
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

// Which way of choosing a value a rule takes, by how far the level has come.
struct EaseRules : CardValues {
    using Way = void (*)(const Ref<Card>&);
    struct Case {
        LevelEase ease;
        int table, talon;  // per cent that are left
        int streak, possible;
        std::vector<Way> ways;  // one of them, by chance
    };
    static void Nothing(const Ref<Card>&) {}

    void Reach(const Case& one) {
        Board().Initial_Map_Cards.resize(100, chosen);
        Board().Map_Cards.resize(one.table, chosen);
        Board().Deck_Cards.resize(one.talon, chosen);
        LevelMapData::Instance->map.data->NumberOfDeckCards = 100;
        StreakMeter::Instance->Streak = one.streak;
        AIManager::Instance->Possible_Streak = one.possible;
        LevelManipulator::Instance->SelectedEase = one.ease;
    }
    template <class Rule>
    void ExpectWays(const Case& one, Rule rule) {
        const auto afresh = [&](auto choose) {
            return RanksBy([&] {
                LevelManipulator::Instance->NonMatchingStreak = LevelManipulator::Instance->LastManipulated_CardNumber = 0;
                LevelManipulator::Instance->Manipulate_Draw_Card = true;
                choose(chosen);
            });
        };
        std::set<int> expected;
        for (const Way way : one.ways) expected.merge(afresh(way));
        EXPECT_EQ(afresh(rule), expected) << NameOf(one.ease) << " with " << one.table << " % of the table and " << one.talon
                                          << " % of the talon, streak " << one.streak << " of " << one.possible;
    }
};

TEST_F(EaseRules, ForATurnedCard) {
    using namespace Turned;
    using enum LevelEase;
    const Case cases[] = {
        {Medium, 40, 66, 1, 0, {Unlike}},
        {Medium, 39, 66, 1, 0, {Useless}},
        {Medium, 40, 66, 2, 0, {Useless}},
        {Medium, 36, 65, 2, 4, {Nothing}},
        {Medium, 35, 50, 0, 0, {Useless}},
        {Medium, 36, 50, 3, 4, {Useless}},
        {Medium, 36, 50, 3, 3, {Nothing}},
        {Medium, 60, 40, 0, 3, {Best}},
        {Medium, 60, 40, 0, 4, {Useless}},
        {Medium, 60, 41, 0, 2, {Short}},
        {Medium, 55, 40, 0, 3, {Useless}},
        {Medium, 54, 40, 0, 3, {Unlike}},
        {Medium, 25, 49, 0, 4, {Unlike}},
        {Medium, 26, 49, 0, 4, {Useless}},
        {MediumHard, 51, 60, 0, 0, {Short}},
        {MediumHard, 50, 60, 0, 0, {Short, Useless}},
        {Hard, 50, 71, 1, 0, {Unlike}},
        {Hard, 49, 71, 1, 0, {Useless}},
        {Hard, 41, 70, 2, 0, {Unlike}},
        {Hard, 40, 50, 0, 0, {Useless}},
        {Hard, 41, 50, 3, 3, {Nothing, Useless}},
        {Hard, 41, 50, 3, 4, {Useless}},
        {Hard, 65, 40, 0, 2, {Best}},
        {Hard, 65, 41, 0, 2, {Short}},
        {Hard, 65, 40, 0, 3, {Useless}},
        {Hard, 64, 40, 0, 2, {Unlike, Useless}},
        {Hard, 26, 40, 0, 3, {Useless}},
        {SuperHard, 65, 66, 1, 0, {Unlike}},
        {SuperHard, 64, 66, 1, 0, {Useless}},
        {SuperHard, 41, 65, 2, 0, {Unlike}},
        {SuperHard, 70, 30, 0, 3, {Best}},
        {SuperHard, 70, 30, 0, 4, {Useless}},
        {SuperHard, 69, 30, 0, 2, {Short}},
        {SuperHard, 70, 31, 0, 3, {Useless}},
        {SuperHard, 25, 40, 0, 3, {Unlike, Useless}},
    };
    // On a short run and a long one, each way gives other ranks than the rest.
    for (const bool isRunLong : {false, true})
        for (const Case& one : cases) {
            Reach(one);
            isRunLong ? Table("7H", {"6S", "5S", "4S"}, "6D") : Table("7H", {"6S", "5S"}, "6D");
            ExpectWays(one, [&](const Ref<Card>& card) {
                Medium_LevelManipulator::Instance->Map_Manipulation(one.ease, card);
                Hard_LevelManipulator::Instance->Map_Manipulation(one.ease, card);
            });
        }
}

TEST_F(EaseRules, ForADrawnCard) {
    using namespace Drawn;
    using enum LevelEase;
    const Case cases[] = {
        {Medium, 75, 60, 0, 0, {Nothing, Useless}},
        {Medium, 75, 59, 0, 3, {Useful}},
        {Medium, 75, 40, 0, 4, {Useless}},
        {Medium, 74, 40, 0, 0, {Nothing}},
        {Medium, 40, 40, 0, 0, {Useless}},
        {Medium, 55, 39, 0, 3, {Best}},
        {Medium, 31, 39, 0, 0, {Nothing}},
        {MediumHard, 70, 65, 0, 0, {Useless}},
        {MediumHard, 85, 64, 0, 0, {Useful}},
        {MediumHard, 50, 65, 0, 0, {Useless}},
        {MediumHard, 85, 60, 0, 0, {Useful, Useless}},
        {Hard, 70, 64, 0, 2, {Useful}},
        {Hard, 70, 45, 0, 3, {Useless}},
        {Hard, 69, 45, 0, 0, {Nothing}},
        {Hard, 65, 44, 0, 2, {Best}},
        {Hard, 36, 44, 0, 0, {Nothing}},
        {Hard, 35, 44, 0, 0, {Nothing, Useless}},
        {SuperHard, 75, 59, 0, 2, {Useful}},
        {SuperHard, 75, 44, 0, 0, {Nothing}},
        {SuperHard, 60, 39, 0, 2, {Best}},
        {SuperHard, 60, 39, 0, 3, {Useless}},
        {SuperHard, 41, 39, 0, 0, {Nothing}},
        {SuperHard, 40, 45, 0, 0, {Useless}},
    };
    for (const Case& one : cases) {
        Reach(one);
        Table("7H", {"QS", "2S", "3S", "4S"}, "JD");
        ExpectWays(one, [](const Ref<Card>& card) {
            Medium_LevelManipulator::Instance->Deck_Manipulation(card);
            Hard_LevelManipulator::Instance->Deck_Manipulation(card);
        });
    }
}

TEST_F(CardValues, ThePossibleStreakIsTheLongestRunFromTheWasteCard) {
    const struct {
        const char* waste;
        std::initializer_list<const char*> open;
        int length;
    } cases[] = {
        {"7H", {"2S", "9S"}, 0},       {"7H", {"8S", "2S"}, 1},       {"7H", {"6S", "5S", "4S", "8S"}, 3},
        {"7H", {"6S", "8S", "9S"}, 2}, {"QH", {"KS", "AS", "2S"}, 3},
    };
    for (const auto& one : cases) {
        Table(one.waste, one.open);
        AIManager::Instance->Calculate_Posible_Streak();
        EXPECT_EQ(AIManager::Instance->Possible_Streak, one.length) << one.waste;
    }
    Table("W", {"8S"});
    AIManager::Instance->Calculate_Posible_Streak();
    EXPECT_EQ(AIManager::Instance->Possible_Streak, 3) << "a wild card leaves it as it was";
}

TEST_F(CardValues, ThePossibleStreakCountsTheRunSoFar) {
    Table("7H", {"8S", "9S", "10S"}, "2S");
    Board().Map_Cards[0]->Map_Card_Clicked();
    game.Pass(0.1);
    EXPECT_GE(AIManager::Instance->Possible_Streak, 3);
    EXPECT_EQ(AIManager::Instance->Possible_Streak,
              1 + AIManager::Instance->Get_Highest_Possible_Sequence_Count(Match().Head_Card));
}

TEST_F(CardValues, TheBestHintComesFirst) {
    const auto hints = [this] {
        std::vector<int> ranks;
        for (const Ref<Card>& card : AIManager::Instance->Get_Hint_Card(*Match().Head_Card, true))
            ranks.push_back(card->Card_Number());
        return ranks;
    };
    Table("7H", {"6S", "8S", "9S", "10S"});
    EXPECT_EQ(hints(), (std::vector{8, 6})) << "the longest run";
    Table("7H", {"8S", "6S", "5S", "4S"});
    EXPECT_EQ(hints(), (std::vector{6, 8}));
    Table("7H", {"6S", "8S", "9S", "10S"});
    Special::On<Bomb>(*Board().Map_Cards[0]);
    EXPECT_EQ(hints(), (std::vector{6, 8})) << "an obstacle before any run";
    SceneObject::Destroy(*Board().Map_Cards[0]->Get<Bomb>());
    Table("7H", {"W", "BW", "2S"});
    EXPECT_EQ(AIManager::Instance->Get_Hint_Card(*Match().Head_Card, true), List<Ref<Card>>{Board().Map_Cards[0]});
}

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
