#include "game/match/AIManager.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/updown/UpDown.h"
#include "tests/game/specials/Blockers.h"

TEST(Mirror, FollowsTheWasteCardUntilItIsTapped) {
    BlockerTable table({1, 9, 12}, {1, 10, 8, 5}, R"("MirrorCards":[0],"IncrementalCards":[{"index":2,"Value":-1}])");
    EXPECT_EQ(table.At(0)->Card_Img->Sprite(), table.Waste().Card_Img->Sprite());
    table.Turn();
    table.Play(1);
    EXPECT_EQ(table.At(0)->Card_Img->Sprite(), table.At(1)->Card_Img->Sprite());

    table.Play(0);
    EXPECT_TRUE(table.At(0)->IsOnTable());
    EXPECT_EQ(table.Rank(2), 9) << "the tap is a move like the two before it";
    table.Turn();
    EXPECT_EQ(table.Rank(0), 9);
    table.Play(0);
    EXPECT_FALSE(table.At(0)->IsOnTable());
}

TEST(Mirror, OfAWildCardCannotBeFixedAndIsNoMove) {
    BlockerTable table({1, 1}, {1, 5}, R"("MirrorCards":[0],"WildCards":[1])");
    table.Play(1);
    EXPECT_EQ(table.At(0)->Card_Img->Sprite(), "cards/mirror_wild");
    const int refused = table.Rules().invalidMoveCount;
    table.Play(0);
    EXPECT_EQ(table.Rules().invalidMoveCount, refused + 1);
    EXPECT_TRUE(Mirror::IsAtWork(*table.At(0)));
    EXPECT_FALSE(AIManager::Instance->IsMatchAvailableInBoard());
    EXPECT_FALSE(AIManager::Instance->IsWildCardAvailableInBoard());
}

TEST(UpDown, OpenCardsStepWithEveryMoveAndGoRound) {
    BlockerTable table({13, 1, 7, 6, 10}, {9, 9, 5},
                       R"("IncrementalCards":[{"index":0,"Value":1},{"index":1,"Value":-1},{"index":2,"Value":1}],)"
                       R"("DependedOn":[{"index":2,"depend":[4]}])");
    table.Play(3);
    EXPECT_EQ((List<int>{table.Rank(0), table.Rank(1), table.Rank(2)}), (List<int>{1, 13, 7}));
    table.Turn();
    EXPECT_EQ((List<int>{table.Rank(0), table.Rank(1), table.Rank(2)}), (List<int>{2, 12, 7}));
    EXPECT_TRUE(table.At(1)->Card_Img->Sprite().ends_with("_12"));
    EXPECT_EQ(table.At(1)->Get<UpDown>()->ArrowBorder->Sprite(), "specials/down_frame");
    EXPECT_FALSE(table.At(2)->Get<UpDown>()->ArrowBorder);
}
