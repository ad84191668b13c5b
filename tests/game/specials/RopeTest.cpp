#include "engine/motion/Line.h"
#include "engine/ui/Image.h"
#include "game/specials/rope/RopeManager.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

static const std::string Tied = R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])";

TEST(Rope, TheSecondCardFollowsThoughItDoesntMatch) {
    Table table(OnAnAce({2, 9, 3, 10}, Tied));
    table.game.Pass(1);
    PlaySlot(table, 0, 0.3);
    PlaySlot(table, 2, 0.1);
    EXPECT_TRUE(table.At(2)->IsOnTable()) << "nothing gets between the two";

    table.game.Pass(1.5);
    EXPECT_EQ(&table.Waste(), table.At(1).Get());
    EXPECT_FALSE(table.At(0)->ropeManager->lineRenderer->IsEnabled());
    EXPECT_EQ(Logged("game_action", "obstacle_move").Count(), 2);
    PlaySlot(table, 3);
    EXPECT_EQ(&table.Waste(), table.At(3).Get());
}

TEST(Rope, ATiedCardMatchesBothValuesOfADoubleCard) {
    // Jack and Queen on a Ten, then the King.
    Table table(Spread({13, 5, 11, 3}, Tied) +
                R"(,"DoubleValueCardsV2":[{"index":2,"Value":10}],"NumberOfDeckCards":6,"DeckFirstCard":9)");
    table.game.Pass(1);
    PlaySlot(table, 2);
    PlaySlot(table, 0, 2);
    EXPECT_EQ(table.Board().Map_Cards, (List<Ref<Card>>{table.At(3)}));
}

TEST(Rope, APairIsHeldUntilBothAreOpen) {
    Table table(OnAnAce({9, 2, 13, 5, 1}, Tied + R"(,"DependedOn":[{"index":0,"depend":[2]}])"));
    table.game.Pass(1);
    const Card& open = *table.At(1);
    EXPECT_EQ(open.PosRect->Get<Image>()->Sprite(), "rope/knot_held");
    EXPECT_LT(open.Card_Img->Color().r, 0.8f);
    PlaySlot(table, 1);
    EXPECT_TRUE(open.IsOnTable());

    PlaySlot(table, 2);
    EXPECT_EQ(open.PosRect->Get<Image>()->Sprite(), "rope/knot_free");
    EXPECT_EQ(open.Card_Img->Color().r, 1);
    PlaySlot(table, 4);
    PlaySlot(table, 1, 2);
    EXPECT_EQ(table.Board().Map_Cards, (List<Ref<Card>>{table.At(3)}));
}

TEST(Rope, ItHangsBetweenItsKnots) {
    Table table(OnAnAce({2, 5, 7, 9}, R"("RoapCards":[{"FirstIndex":3,"SecondIndex":0}])"));
    table.game.Pass(3);
    const Line& rope = *table.At(0)->ropeManager->lineRenderer;
    const std::vector<Vector2> points = rope.Shape();
    ASSERT_EQ(points.size(), 20u);
    EXPECT_EQ(points.front(), Vector2(table.At(3)->PosRect->WorldPosition()));
    EXPECT_EQ(points.back(), Vector2(table.At(0)->PosRect->WorldPosition()));
    EXPECT_LT(points[10].y, points[0].y - 5);
    EXPECT_GT(points[10].y, points[0].y - 100);

    PlaySlot(table, 0, 0.2);
    EXPECT_EQ(rope.Shape().back(), Vector2(table.At(0)->PosRect->WorldPosition())) << "also in flight";
}

TEST(Rope, TheLastPairWinsAndTakesItsRopeAlong) {
    Table table(OnAnAce({2, 9}, Tied));
    table.game.Pass(1);
    PlaySlot(table, 0);
    EXPECT_TRUE(table.game.Until([&] { return table.Rules().Current_Game_State == Game_States::WIN; }));
    EXPECT_FALSE(table.At(0)->ropeManager->lineRenderer->IsEnabled());
}

TEST(Rope, OneUndoTakesThePairBackAndItCanBePlayedAgain) {
    Table table(OnAnAce({2, 9, 3, 10}, Tied));
    Powers::Undos() = 5;
    table.game.Pass(1);
    Powers::Play(table, 0);
    Powers::Undo(table);
    EXPECT_EQ(Powers::Undos(), 4);
    EXPECT_EQ(table.Board().GetMapCardCount(), 4);
    const Line& rope = *table.At(0)->ropeManager->lineRenderer;
    EXPECT_TRUE(rope.IsEnabled());
    EXPECT_EQ(rope.Shape().back(), Vector2(table.At(0)->PosRect->WorldPosition()));

    Powers::Play(table, 0);
    EXPECT_EQ(&table.Waste(), table.At(1).Get());
    EXPECT_FALSE(rope.IsEnabled());
}
