/*
 * Lets HintPlayer play level 1 by itself and checks that the level is won before Until gives up.
 */
#include "game/developer/HintPlayer.h"

#include "tests/game/match/LevelTest.h"

struct HintPlayerTest : LevelTest {};

TEST_F(HintPlayerTest, WinsTheFirstLevelWithAFinger) {
    Start(1);
    Running playing = Match().Run(HintPlayer::PlayLevel());
    EXPECT_TRUE(game.Until([&] { return !playing; }, 120));
    EXPECT_TRUE(HintPlayer::IsWon()) << Board().GetMapCardCount();
    game.Picture("won.png");
}
