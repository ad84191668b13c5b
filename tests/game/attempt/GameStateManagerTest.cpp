/*
 * Drives GameStateManager through its free functions, which change one level state in memory, and
 * then looks at what SaveData keeps of it. Most tests deal a small table, change it and read the
 * result through Saved or Table, both of which save first. The state is global, so the fixture
 * calls Initialize before each test, after choosing a level and a setting under which saving is
 * allowed.
 */
#include "game/attempt/GameStateManager.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/GameManager.h"
#include "tests/Payloads.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using namespace GameStateManager;

class GameStateManagerTest : public PlayerDataTest {
protected:
    GameStateManagerTest() {
        Problems::Expect("SaveData: BoardManager is missing");  // what the events would get can't be told without a table
        UseNoBuyIn(true);
        Constant().CurrentLevelIndex = 12;
        Initialize();
    }

    // Saves before reading, so each call is a save of its own and the result is what was kept, not
    // the state being edited.
    static Shared<GameStateData> Saved() {
        SaveData();
        return GetData();
    }
    // A table that is dealt. Only levels on a real board are marked as saved.
    static void Deal(std::initializer_list<int> ids) {
        // An index of -1 appends, so the table keeps the order of the given ids.
        for (int id : ids) AddBoardCardAtIndex({.Id = id, .CardNumber = 1, .CardIndex = id}, -1);
        SetIsLevelLoaded(1);
        SetIsSegmentLoaded(1);
    }
    static List<int> Table() {
        List<int> ids;
        for (const BoardCard& card : Saved()->BoardCards) ids.Add(card.Id);
        return ids;
    }
};

TEST_F(GameStateManagerTest, OnlySomeLevelsAreSaved) {
    // Saving needs both conditions. Level 11 fails although the setting is on, then level 12 fails
    // with the setting off, and only the two together write a file.
    Constant().CurrentLevelIndex = 11;
    SetMoveNumber(5);
    SaveData();
    EXPECT_FALSE(Files::Exists("GameState.bin"));

    Constant().CurrentLevelIndex = 12;
    UseNoBuyIn(false);
    SetMoveNumber(5);
    SaveData();
    EXPECT_FALSE(Files::Exists("GameState.bin"));

    UseNoBuyIn(true);
    SetMoveNumber(6);
    EXPECT_EQ(Saved()->MoveNumber, 6);
    EXPECT_TRUE(ValidateHash());
}

TEST_F(GameStateManagerTest, TheWastePileKeepsItsLastFiveCards) {
    Deal({});
    // The sixth card pushes out the first, leaving 2 to 6. Removing the last gives 2 to 5, and 13
    // goes in front. If the limit were applied only when saving, card 1 would still be there.
    for (int rank = 1; rank <= 6; rank++) AddHeadCard({.CardNumber = rank});
    RemoveLastHeadCard();
    AddHeadCardAtStart({.CardNumber = 13});
    List<int> ranks;
    for (const HeadCard& card : Saved()->HeadCards) ranks.Add(card.CardNumber);
    EXPECT_EQ(ranks, List<int>({13, 2, 3, 4, 5}));
}

TEST_F(GameStateManagerTest, TalonCardsKeepTheirPlaces) {
    Deal({});
    for (int id : {1, 2, 3}) AddTalonCardAtIndex({.Id = id}, -1);
    // Card 2 already exists, so it is updated where it lies and the index 0 is ignored. Card 4 is
    // new and goes in at 1, which gives 1, 4, 2, 3. Then card 3 is removed, and index 9 is out of
    // range and changes nothing.
    UpsertTalonCardAtIndex({.Id = 2, .CardNumber = 7}, 0);
    UpsertTalonCardAtIndex({.Id = 4}, 1);
    RemoveTalonCardById(3);
    RemoveTalonCardAtIndex(9);
    const Shared<GameStateData> saved = Saved();
    ASSERT_EQ(saved->TalonCards.Count(), 3);
    EXPECT_EQ(saved->TalonCards[1].Id, 4);
    EXPECT_EQ(saved->TalonCards[2].CardNumber, 7);
}

TEST_F(GameStateManagerTest, TheStreakMeterHoldsFive) {
    // Six items are offered and the sixth, 15, is dropped. GetItem counts from 0, so GetItem(4) is
    // Item5, and an empty place holds -1.
    for (int item = 10; item < 16; item++) AddStreakItem(item);
    EXPECT_EQ(Saved()->Streak.GetItem(4), 14);
    RemoveStreakItem();
    EXPECT_EQ(Saved()->Streak.ItemCount, 4);
    EXPECT_EQ(Saved()->Streak.Item5, -1);
    EXPECT_THROW(Saved()->Streak.GetItem(5), std::out_of_range);
    ResetStreakItems();
    EXPECT_EQ(Saved()->Streak.Item1, -1);
}

TEST_F(GameStateManagerTest, AChangeInSeveralStepsIsSavedWholeOrNotAtAll) {
    Deal({1, 2, 3});
    {
        // While a clone is held, saving keeps the state from before the first one. Dropping the
        // outer clone is not enough because the inner one still holds, and it does not bring in
        // the removal made before it. Both changes appear once the block ends.
        Clone outer;
        RemoveBoardCardById(2);
        Clone inner;
        outer.Drop();
        AddHeadCard({.CardNumber = 8});
        EXPECT_EQ(Table(), List<int>({1, 2, 3}));
        EXPECT_TRUE(Saved()->HeadCards.empty());
    }
    EXPECT_EQ(Table(), List<int>({1, 3}));
    EXPECT_EQ(Saved()->HeadCards.Count(), 1);
}

TEST_F(GameStateManagerTest, AClonesLevelMayBeOver) {
    Deal({1, 2, 3});
    const Clone before;
    // The clone is still held here, but it belongs to the level before Initialize and must not
    // keep the new table from being saved.
    Initialize();
    Deal({4});
    EXPECT_EQ(Table(), List<int>({4}));
}

TEST_F(GameStateManagerTest, ATrainsClearedTableIsBehindThePlayer) {
    SetTrainSegment(1);
    SetIsSegmentLoaded(1);
    Deal({1});
    SetNumberOfTracksCollectedForTrainSegment(4);
    EXPECT_EQ(Saved()->TrainLevelSegmentIndex, 1);
    // Removing the last card clears segment 1, so the save already points to segment 2 with its
    // track count back at 0.
    RemoveBoardCardById(1);
    EXPECT_EQ(Saved()->TrainLevelSegmentIndex, 2);
    EXPECT_EQ(Saved()->TrainLevelTotalTracksCollected, 0);
}

TEST_F(GameStateManagerTest, KitesLeaveTheirClouds) {
    Deal({});
    AddKite(2, 7);
    // Adding the same kite twice must not leave a second 7 behind after the removal. Cloud 5 was
    // never added, and removing from it must not create it, so clouds 2 and 3 remain.
    AddKite(2, 7);
    AddKite(2, 8);
    AddCloudPatch(3);
    RemoveKite(2, 7);
    RemoveKite(5, 7);
    const Shared<GameStateData> saved = Saved();
    ASSERT_EQ(saved->KiteCloudInfo.Count(), 2);
    EXPECT_EQ(saved->KiteCloudInfo[0].KiteIds, List<int>({8}));
}

TEST_F(GameStateManagerTest, ALostLevelIsNotSaved) {
    auto level = SceneObject::Create("GameManager")->Add<GameManager>();
    level->Current_Game_State = Game_States::OVER;
    SaveData();
    EXPECT_FALSE(Files::Exists("GameState.bin"));
}

TEST_F(GameStateManagerTest, APauseWhileALevelComesBackLosesNothing) {
    Deal({1, 2});
    SaveData();
    auto level = SceneObject::Create("GameManager")->Add<GameManager>();
    level->Current_Game_State = Game_States::RESTORE;
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    // Initialize empties the state in memory while the file still holds the table. Saving during
    // RESTORE must keep the stored cards and set the success mark from 0 back to 1.
    Initialize();

    EXPECT_EQ(Table(), List<int>({1, 2}));
    EXPECT_EQ(Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS), 1);
}

TEST_F(GameStateManagerTest, OldLevelsAreOver) {
    const auto isExpired = [](double days, bool isDogPuzzle) {
        return GameStateHelper::CheckFileExpired(GameClock::Now().AddDays(-days).ToBinary(), isDogPuzzle);
    };
    // The limit is seven days for ordinary levels and one day for dog puzzles, tested just before
    // and just after.
    EXPECT_FALSE(isExpired(6.99, false));
    EXPECT_TRUE(isExpired(7.01, false));
    EXPECT_FALSE(isExpired(0.9, true));
    EXPECT_TRUE(isExpired(1.1, true));
}

TEST_F(GameStateManagerTest, AnEmptyTableIsRightBetweenTrainStationsOnly) {
    // A state without a loaded level passes even when empty. Once a level is loaded, an empty
    // table is accepted only with a later train segment, as with index 2 here; one card is enough
    // otherwise.
    EXPECT_FALSE(IsInvalidBoard({}));
    EXPECT_TRUE(IsInvalidBoard({.IsLevelLoaded = 1}));
    EXPECT_FALSE(IsInvalidBoard({.IsLevelLoaded = 1, .TrainLevelSegmentIndex = 2}));
    EXPECT_FALSE(IsInvalidBoard({.IsLevelLoaded = 1, .BoardCards = {{}}}));
}
