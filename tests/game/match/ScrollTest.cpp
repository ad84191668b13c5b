/*
 * Starts a scroll directly and checks that the flag is up while it runs and down afterwards, and
 * that fewer cards then lie outside the view.
 */
#include "game/specials/scroll/ViewArea.h"
#include "tests/game/match/LevelTest.h"

struct WideLevel : LevelTest {};

TEST_F(WideLevel, GoesOnToTheRightOnceTheLeftIsCleared) {
    Start(31);
    auto hidden = [&] {
        int count = 0;
        for (const Ref<Card>& card : Board().Map_Cards) count += card->IsOutsideOfViewArea;
        return count;
    };
    int before = hidden();
    EXPECT_GT(before, 0);
    ViewArea::Instance->Run(ViewArea::Instance->ScrollAnim(900));
    game.Pass(0.4);
    EXPECT_TRUE(ViewArea::IsLevelScrolling);
    game.Pass(1);
    EXPECT_FALSE(ViewArea::IsLevelScrolling);
    EXPECT_LT(hidden(), before);
}
