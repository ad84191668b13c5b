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
    Match().Run(Match().ScrollAnim(900));
    game.Pass(0.4);
    EXPECT_TRUE(Match().IsLevelScrolling);
    game.Pass(1);
    EXPECT_FALSE(Match().IsLevelScrolling);
    EXPECT_LT(hidden(), before);
}
