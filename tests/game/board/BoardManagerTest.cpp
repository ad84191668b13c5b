#include "game/board/BoardManager.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/data/Problem.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/cards/CardsManager.h"
#include "game/hud/TalonTray.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/game/board/Table.h"

namespace {

// Two cards over two others; the 8 covers both, the 6 only the right one. The waste begins with a 7.
const std::string Small = R"json(
    "NumOfCards": 4, "CardPosition": ["(-60,100)","(60,100)","(-30,30)","(90,30.5)"], "CardRotation": [0,0,0,10],
    "DependedOn": [{"index":0,"depend":[2]},{"index":1,"depend":[2,3]}],
    "MapSequence": [3,11,7,5], "NumberOfDeckCards": 9, "TalonSequence": [0,1,2,3,4,8,9,10,6])json";

}

TEST(BoardManager, LaysTheCardsWhereTheLayoutSays) {
    Table table(Small);
    BoardManager& board = table.Board();
    ASSERT_EQ(board.Map_Cards.Count(), 4);
    for (int slot = 0; slot < 4; slot++) {
        EXPECT_EQ(table.At(slot)->Card_Index, slot);
        EXPECT_EQ(table.At(slot)->Is_Folded, slot < 2);
        EXPECT_EQ(table.At(slot)->Card_Img->TakesTaps(), slot >= 2);
    }
    EXPECT_LT((table.At(3)->Object().Position() - Vector3(90, 30.5f)).Length(), 0.1f);
    EXPECT_NEAR(table.At(3)->Object().Angles().z, 10, 0.1f);
    EXPECT_EQ(table.At(2)->Determine_To, List<int>({0, 1}));

    EXPECT_EQ(table.Waste().Card_Number(), 7);
    table.game.Pass(0.2);
    ASSERT_EQ(board.Deck_Cards.Count(), 8);
    for (int i = 0; i < 8; i++) EXPECT_NEAR(board.Deck_Cards[i]->Object().Position().x, -10 * (7 - i), 0.1f);
    EXPECT_TRUE(table.game.Sees("8"));
}

TEST(BoardManager, ACardTurnsFaceUpWhenTheLastOneOnItIsGone) {
    Table table(Small);
    table.Tap(*table.At(3));
    table.game.Pass(1);
    EXPECT_TRUE(table.At(1)->Is_Folded);
    EXPECT_EQ(table.Waste().Card_Number(), 6);

    table.Draw();  // a Jack
    table.game.Pass(1);
    table.Tap(*table.At(2));  // the 8 doesn't match
    table.game.Pass(1);
    EXPECT_TRUE(table.At(2)->IsOnTable());
    table.Draw();
    table.game.Pass(1);
    table.Draw();  // a 9
    table.game.Pass(1);
    table.Tap(*table.At(2));
    EXPECT_TRUE(table.game.Until([&] { return !table.At(2)->IsOnTable(); }, 0.2)) << "a tap is answered at once";
    table.game.Pass(1);
    EXPECT_FALSE(table.At(0)->Is_Folded || table.At(1)->Is_Folded);
    EXPECT_TRUE(table.At(0)->Card_Img->TakesTaps());
}

TEST(BoardManager, AFlyingCardDoesntHoldUpTheNextOne) {
    Table table(1);  // K Q J 10 9 8 side by side, on a 7
    for (int slot : {12, 11, 10}) {
        table.Tap(*table.At(slot));
        table.game.Pass(0.05);
        EXPECT_FALSE(table.At(slot)->IsOnTable()) << slot;
    }
    table.game.Pass(1);
    EXPECT_EQ(table.Waste().Card_Number(), 10);
    EXPECT_FALSE(ProcessConfig::IsBusy());
    EXPECT_TRUE(ProcessConfig::Instance->MovingCards.empty());
}

TEST(BoardManager, ACardThatFliesWhenThePlayerLeavesDoesntBlockTheNextLevel) {
    Table table(1);
    table.Tap(*table.At(12));
    table.game.Pass(0.1);
    ASSERT_FALSE(ProcessConfig::Instance->MovingCards.empty());
    Table next(table.game, 2);
    EXPECT_TRUE(ProcessConfig::Instance->MovingCards.empty());
}

TEST(BoardManager, AHintedCardLandsStraight) {
    Table table(Small);
    const Ref<Card> card = table.At(3);  // lies at an angle
    card->Highlight_Card();
    table.game.Pass(0.3);
    EXPECT_GT(std::abs(std::remainder(card->Visual()->Angles().z, 360)), 1) << "it shakes at once";
    table.Tap(*card);
    table.game.Pass(1);
    ASSERT_EQ(&table.Waste(), card.Get());
    EXPECT_NEAR(std::remainder(card->Card_Img->Object().WorldAngles().z, 360), 0, 0.1);
}

TEST(BoardManager, TheWastePileShowsFiveCards) {
    Table table(Small);
    BoardManager& board = table.Board();
    const auto shown = [&] {
        return std::ranges::count_if(board.Current_Cards, [](const Ref<Card>& card) { return card->Object().IsActive(); });
    };
    for (int i = 0; i < 6; i++) {
        table.Draw();
        table.game.Pass(1);
    }
    EXPECT_EQ(board.Current_Cards.Count(), 7);
    EXPECT_EQ(shown(), 5);
    board.ProcessHeadCard(board.Current_Cards.back(), true);
    EXPECT_EQ(board.Current_Cards.Count(), 6);
    EXPECT_EQ(shown(), 5);
}

TEST(BoardManager, PlayIsOpenedOnlyWhenNothingHoldsIt) {
    Table table(Small);
    BoardManager& board = table.Board();
    Unrest::Kind* const holds[] = {&UndoManager::Instance->Is_Undo_Task_Running, &Plus::IsPlusCardAnimating,
                                   &TalonTray::Instance->IsPlusFiveCardsAdding};
    for (Unrest::Kind* hold : holds) {
        std::optional<Unrest::Work> work(std::in_place, *hold);
        board.Is_Card_Draw = true;
        board.EnablePlaying();
        EXPECT_TRUE(board.Is_Card_Draw);
        work.reset();
        board.EnablePlaying();
        EXPECT_FALSE(board.Is_Card_Draw);
    }
}

TEST(BoardManager, AnEmptyTalonWithAMatchLeftAsksForAHint) {
    Table table(
        R"json("NumOfCards": 1, "CardPosition": ["(0,0)"], "CardRotation": [0], "MapSequence": [3], "NumberOfDeckCards": 2,
                   "TalonSequence": [2,9])json");
    SeenTutorials::Forget(FTUENames::EXTRA_CARD);
    table.Draw();
    table.game.Pass(1);
    EXPECT_TRUE(table.Board().ShouldShowHint);
    EXPECT_EQ(AnalyticsSDK::Reported("game_action").back().Properties.kingdom, "talon_empty");
}

TEST(BoardManager, ValuesComeFromOnePackUntilItRunsShort) {
    Table table(R"json("NumOfCards": 1, "CardPosition": ["(0,0)"], "CardRotation": [0], "NumberOfDeckCards": 2)json");
    BoardManager& board = table.Board();
    Data& layout = *LevelMapData::Instance->map.data;
    const auto deal = [&](int cards, int talon) {
        board.Indexes.clear();
        board.Deck_Sequence.clear();
        layout.NumOfCards = cards;
        layout.NumberOfDeckCards = talon;
        board.Create_Sequence();
        std::set<int> values(board.Map_Sequence.begin(), board.Map_Sequence.end());
        values.insert(board.Deck_Sequence.begin(), board.Deck_Sequence.end());
        return static_cast<int>(values.size());
    };
    EXPECT_EQ(deal(24, 10), 34);
    EXPECT_LT(deal(30, 30), 53);
    EXPECT_EQ(board.Indexes.Count(), 22);
}

TEST(BoardManager, ATalonOfAnotherSizeKeepsTheLayoutsTopCards) {
    for (const char* talon : {"6", "9,6", "0,1,2,9,6"}) {
        const std::string begin = R"json("NumOfCards": 1, "CardPosition": ["(0,0)"], "CardRotation": [0],)json";
        Table table(begin + R"("NumberOfDeckCards": 5, "MapSequence": [2], "TalonSequence": [)" + talon + "]");
        EXPECT_EQ(table.Waste().Card_Number(), 7) << talon;
        EXPECT_EQ(table.Board().Deck_Cards.Count(), 4);
        table.Draw();
        if (std::string(talon) != "6") EXPECT_EQ(table.Waste().Card_Number(), 10) << talon;
    }
}

TEST(BoardManager, CardsThatCantBeTakenBackAreUsedAgain) {
    Table table(Small);
    BoardManager& board = table.Board();
    for (int i = 0; i < 7; i++) {
        table.Draw();
        table.game.Pass(1);
    }
    const Ref<Card> lowest = board.Current_Cards.front();
    board.Run(CardsManager::Instance->OnUndoDataClear());
    table.game.Pass(0.2);
    EXPECT_EQ(board.Current_Cards.Count(), 5);
    EXPECT_EQ(CardsManager::Instance->All_Cards.Count(), 3);
    EXPECT_FALSE(lowest->Is_Revealed);
    EXPECT_TRUE(lowest->Shadow->IsEnabled() && lowest->Card_Img->TakesTaps());
    EXPECT_TRUE(CardsManager::Instance->GetReusableCard(board.Deck_Parent)->Object().IsActiveInScene());
}

TEST(BoardManager, ALostLevelFallsOffTheScreen) {
    Problems::Expect("BoardManager.Remove");
    Table table(Small);
    Ropes::Instance->RopeDateList.push_back(nullptr);  // even when something goes wrong
    table.Board().Remove();
    table.game.Pass(3);
    for (int slot = 0; slot < 4; slot++) EXPECT_FALSE(table.At(slot)->Object().IsActive());
    EXPECT_FALSE(table.Waste().Object().IsActive());
}

// With all their special cards, in chance's hands: whatever happens, the game never gets stuck.
class HintedLevel : public testing::TestWithParam<int> {};

TEST_P(HintedLevel, IsPlayedByItsHints) {
    Table table(GetParam());
    const bool isWon = table.PlayToTheEnd();
    EXPECT_TRUE(isWon || table.Board().Deck_Cards.empty());
}

INSTANTIATE_TEST_SUITE_P(First, HintedLevel, testing::Values(1, 5, 9, 12, 13, 21, 46));
