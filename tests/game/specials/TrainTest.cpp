#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/ui/ProgressBar.h"
#include "game/screens/InputController.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/train/TrainLevelMapper.h"
#include "game/win/LevelWin.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

namespace {

const std::string ThreeTables = OnAnAce(
    {2, 3}, R"("DependedOn":[{"index":1,"depend":[0]}],"ExtraSegments":[{)" + Spread({4, 5}) + "},{" + Spread({6}) + "}]");

bool ArrivesAt(Table& table, int segment) {
    return table.game.Until(
        [&] {
            return TrainLevel::Instance->CurrentTrainSegment == segment && !TrainLevel::Instance->IsBetweenSegments &&
                   InputController::IsInputEnabled();
        },
        20);
}

}

TEST(Train, OneTalonServesAllTablesAndTheLastOneWins) {
    Table table(ThreeTables);
    const List<Ref<Card>> talon = table.Board().Deck_Cards;
    EXPECT_EQ(TrainLevel::Instance->TrainStationNumberIndicatorSlider->Max(), 2);
    PlaySlot(table, 0);
    EXPECT_EQ(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment, 0) << "it covered another card";
    PlaySlot(table, 1, 0.9);
    EXPECT_EQ(TrainLevel::Instance->CurrentPile, TrainLevel::Instance->Railway->TrainTrackPiles[0]);

    ASSERT_TRUE(ArrivesAt(table, 2));
    EXPECT_EQ(table.Board().Deck_Cards, talon);
    EXPECT_EQ(table.Waste().Card_Number(), 3);
    EXPECT_FALSE(TrainLevel::Instance->CurrentPile);
    EXPECT_EQ(TrainLevel::Instance->TrainStationNumberIndicatorSlider->Value(), 1);
    PlaySlot(table, 0);
    PlaySlot(table, 1);

    ASSERT_TRUE(ArrivesAt(table, 3));
    EXPECT_FALSE(LevelWin::Instance->IsLevelComplete());
    PlaySlot(table, 0, 3);
    EXPECT_TRUE(LevelWin::Instance->IsLevelComplete()) << "the player keeps it, whatever happens during the last ride";
    EXPECT_TRUE(table.game.Until([&] { return table.Rules().Current_Game_State == Game_States::WIN; }, 15));
    EXPECT_EQ(TrainLevel::Instance->Railway->Object().LocalPosition().y, -396);
    EXPECT_EQ(Logged("game_action", "obstacle_progress").Count(), 4 + 3);  // pieces and stations
    EXPECT_EQ(Logged("ui_viewed", "level_stage").Count(), 3);
}

TEST(Train, ThePileGrowsToFiveAndThenTakesTurns) {
    Table table(ThreeTables);
    List<int> piles;
    for (int piece = 0; piece < 9; piece++) {
        TrainLevel::Instance->CollectTrainTrack(table.At(1));
        table.game.Pass(0.9);
        piles.Add(TrainLevel::Instance->CurrentPile->Place());
    }
    EXPECT_EQ(piles, (List<int>{0, 1, 2, 3, 4, 2, 3, 4, 2}));
}

TEST(Train, GoesOnWhenItsNextTableCantBeRead) {
    Table table(ThreeTables);
    std::ofstream(Files::Folder() + "/own/levels/Level_12.json") << "{";
    Problems::Expect("LoadMapData");
    const int talon = table.Board().Deck_Cards.Count();
    PlaySlot(table, 0);
    PlaySlot(table, 1);
    ASSERT_TRUE(ArrivesAt(table, 2));
    EXPECT_GT(table.Board().GetMapCardCount(), 0);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), talon);
    EXPECT_TRUE(TrainLevel::IsCurrentLevelTrainLevel());
}

TEST(Train, AnUndoTakesAPieceOffThePileButNotBackToTheLastStation) {
    Table table(ThreeTables);
    Powers::Undos() = 5;
    for (int slot : {0, 1}) PlaySlot(table, slot);
    ASSERT_TRUE(ArrivesAt(table, 2));
    EXPECT_FALSE(table.game.Sees("UndoBtn"));
    Powers::Play(table, 0);
    EXPECT_EQ(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment, 1);
    Powers::Undo(table);
    EXPECT_EQ(TrainLevel::Instance->NumberOfTracksCollectedForCurrentSegment, 0);
    for (int slot : {0, 1}) PlaySlot(table, slot);
    EXPECT_TRUE(ArrivesAt(table, 3));
}

// Of what had scrolled away there, nothing is left.
TEST(Train, AnUndoAfterAWideTablePutsTheCardInItsSlot) {
    Table table(R"json("NumOfCards":4,"CardPosition":["(-580,0)","(-400,0)","(700,0)","(900,0)"],"CardRotation":[0,0,0,0],
        "MapSequence":[1,2,3,4],"NumberOfDeckCards":9,"DeckFirstCard":0,"IsScrollableLevel":1,"ExtraSegments":[{)json" +
                Spread({6, 9, 9}) + "}]");
    Powers::Undos() = 5;
    for (const int slot : {0, 1}) Powers::Play(table, slot);
    Powers::Undo(table);
    for (const int slot : {1, 2, 3}) PlaySlot(table, slot, 2);
    ASSERT_TRUE(ArrivesAt(table, 2));
    Powers::Rest(table);
    const float slot = table.At(0)->Object().Position().x;
    Powers::Play(table, 0);
    Powers::Undo(table);
    EXPECT_NEAR(table.At(0)->Object().Position().x, slot, 1);
}
