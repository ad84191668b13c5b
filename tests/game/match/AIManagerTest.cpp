#include "game/match/AIManager.h"

#include <gtest/gtest.h>

#include "engine/scene/Stage.h"
#include "game/specials/drape/ColorCardTypes.h"
#include "tests/game/match/Cards.h"

TEST(Predicates, TwoCardsMatch) {
    struct Case {
        const char *card, *waste;
        bool matches;
    };
    const Case cases[] = {
        {"KS", "AH", true},   {"AS", "KH", true},   {"QS", "AH", false},  {"7S", "7H", false}, {"8S", "7H", true},
        {"W", "3S", true},    {"3S", "W", true},    {"RW", "5H", true},   {"5H", "BW", false}, {"BW", "5C", true},
        {"RW", "5Cr", true},  {"BW", "5Cr", true},  {"RW", "BW", true},   {"5Cb", "6C", true}, {"5Cb", "6H", false},
        {"6H", "5Cb", false}, {"5Cb", "5S", false}, {"5Cb", "8S", false},
    };
    for (const Case& one : cases)
        EXPECT_EQ(AIManager::Does_Card_Match(*MakeCard(one.card), *MakeCard(one.waste)), one.matches)
            << one.card << " on " << one.waste;
    Stage::ClearAll();
}

TEST(Predicates, ACardWithTwoRanksMatchesTheNeighboursOfBoth) {
    auto ranksThatMatch = [](const char* doubled) {
        std::string ranks;
        for (const char* rank : {"AS", "2S", "3S", "4S", "5S", "6S", "7S", "8S", "9S", "10S", "JS", "QS", "KS"})
            if (AIManager::DoesDoubleCardMatch(*MakeCard(doubled), *MakeCard(rank)))
                ranks += std::string(rank, strlen(rank) - 1) + " ";
        return ranks;
    };
    EXPECT_EQ(ranksThatMatch("10S+"), "9 10 J Q ");
    EXPECT_EQ(ranksThatMatch("KS+"), "A 2 Q K ");
    Stage::ClearAll();
}

TEST(Predicates, ASuitLiftsItsCloth) {
    std::string lifts;
    for (int suit = 0; suit <= 4; ++suit)
        for (ColorCardTypes cloth : {ColorCardTypes::Spades, ColorCardTypes::Diamonds, ColorCardTypes::Hearts,
                                     ColorCardTypes::Clubs, ColorCardTypes::ClubsandSpades, ColorCardTypes::DiamondsandHearts})
            if (AIManager::Does_Color_Card_Match(suit, cloth)) lifts += std::to_string(suit) + NameOf(cloth) + " ";
    EXPECT_EQ(lifts, "0Spades 0ClubsandSpades 1Diamonds 1DiamondsandHearts 2Hearts 2DiamondsandHearts 3Clubs 3ClubsandSpades ");
}

// ---- Runs that the table allows ----

// "4S 3S | 6S" are two runs; what no run reaches stands behind "/".
static std::string Runs(const char* waste, std::initializer_list<const char*> open) {
    List<Ref<Card>> cards;
    for (const char* text : open) cards.Add(MakeCard(text, cards.Count()));
    List<List<CardInfo>> others;
    List<List<CardInfo>> runs = AIManager::GetPossibleStreaks(*MakeCard(waste), cards, others);
    auto text = [&](const List<List<CardInfo>>& groups) {
        std::string all;
        for (const List<CardInfo>& group : groups) {
            if (!all.empty()) all += " | ";
            for (const CardInfo& card : group) all += (&card == &group[0] ? "" : " ") + cards[card.Id]->Name();
        }
        return all;
    };
    return text(runs) + (others.empty() ? "" : " / " + text(others));
}

TEST(PossibleStreaks, RunsStartAtTheWasteCard) {
    EXPECT_EQ(Runs("5H", {"4S", "3S", "6S"}), "4S 3S | 6S");
    // Both ways lead through the same cards: the upper run keeps them.
    EXPECT_EQ(Runs("5H", {"4S", "6S", "5S"}), "6S 5S 4S");
    EXPECT_EQ(Runs("9H+", {"JS"}), "JS");
    EXPECT_EQ(Runs("5H", {"9S", "10S", "KS"}), " / 9S 10S | KS");
    EXPECT_EQ(Runs("W", {"4S", "3S"}), " / 3S 4S");
    EXPECT_EQ(Runs("5H", {"W", "RW"}), " / W RW");
    EXPECT_EQ(Runs("RW", {"9S", "4H"}), "4H / 9S");
    Stage::ClearAll();
}
