#include "engine/data/Preferences.h"
#include "game/foundation/StaticData.h"
#include "game/specials/fish/Fish.h"
#include "tests/Heard.h"
#include "tests/game/specials/Spread.h"

static const std::string KeyUnderACard =
    R"("DependedOn":[{"index":0,"depend":[2]},{"index":3,"depend":[1]}],"FishCards":[{"index":0,"Value":1},{"index":1,"Value":2}])";

TEST(KeyAndDoor, ADoorWaitsForItsKeyAndLeavesWithIt) {
    Table table(OnAnAce({7, 2, 2, 9}, KeyUnderACard));
    PlaySlot(table, 1);
    EXPECT_TRUE(table.At(1)->IsOnTable()) << "a door is never played, whatever its rank";
    EXPECT_EQ(table.Rules().invalidMoveCount, 1);

    PlaySlot(table, 2, 1.2);
    EXPECT_TRUE(Fish::IsFishCardAnimation);
    const int talon = table.Board().Deck_Cards.Count();
    table.Draw();
    table.game.Pass(2.5);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), talon);
    EXPECT_EQ(table.Board().Map_Cards, (List<Ref<Card>>{table.At(3)}));
    EXPECT_FALSE(table.At(3)->Is_Folded);
    EXPECT_EQ(&table.Waste(), table.At(2).Get());
    EXPECT_TRUE(table.IsReady());

    const List<EventProperties> removed = Logged("game_action", "obstacle_move");
    ASSERT_EQ(removed.Count(), 2);
    EXPECT_EQ(removed[0].value3, "0_ZZ");
    EXPECT_EQ(removed[1].value3, "1_ZZ");
    EXPECT_EQ(std::ranges::count(Heard(), "DoorUnlockAudio"), 1);
}

TEST(KeyAndDoor, TwoPairsAtOnceEmptyTheTableAndWin) {
    Table table(OnAnAce({7, 7, 7, 7, 2},
                        R"("DependedOn":[{"index":0,"depend":[4]},{"index":1,"depend":[4]}],"FishCards":[{"index":0,"Value":1},)"
                        R"({"index":1,"Value":1},{"index":2,"Value":2},{"index":3,"Value":2}])"));
    PlaySlot(table, 4);
    EXPECT_TRUE(table.game.Until([&] { return table.Rules().Current_Game_State == Game_States::WIN; }));
    EXPECT_EQ(Logged("game_action", "obstacle_move").Count(), 4);
}

TEST(KeyAndDoor, WithTheRemoverEachLeavesByItself) {
    Table table(OnAnAce({7, 7, 2, 9}, R"("DependedOn":[{"index":0,"depend":[2]},{"index":1,"depend":[3]}],)"
                                      R"("FishCards":[{"index":0,"Value":1},{"index":1,"Value":2}])"));
    Preferences::SetInt(StaticData::FishRemoverSelect, 1);
    PlaySlot(table, 2, 2);
    EXPECT_EQ(table.Board().Map_Cards, (List<Ref<Card>>{table.At(1), table.At(3)}));
    EXPECT_TRUE(table.IsReady());
}

// Without this the cards in view would be gone, and the others out of reach for ever.
TEST(KeyAndDoor, AWideTableMovesOnAfterAPair) {
    Table table(R"json("NumOfCards":3,"CardPosition":["(-580,0)","(-400,0)","(900,0)"],"CardRotation":[0,0,0],)json"
                R"("IsScrollableLevel":1,"NumberOfDeckCards":5,"FishCards":[{"index":0,"Value":1},{"index":1,"Value":2}])");
    EXPECT_TRUE(table.game.Until([&] { return !table.At(2)->IsOutsideOfViewArea; }));
}
