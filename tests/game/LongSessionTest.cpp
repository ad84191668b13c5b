#include <fmt/core.h>
#include <gtest/gtest.h>
#include <malloc.h>

#include "engine/device/Vibrator.h"
#include "engine/sound/Sound.h"
#include "engine/time/Running.h"
#include "engine/time/Task.h"
#include "game/developer/Words.h"
#include "tests/Game.h"

static double MegabytesInUse() {
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

static void Finish(Game& game, Task<> task) {
    const Running running = Start(std::move(task));
    ASSERT_TRUE(game.Until([&] { return !running; }, 3600)) << game.Seen();
}

// Whoever plays all day long, and looks in at home after each level, needs no more memory in the evening than in the morning.
TEST(LongSession, FiveHundredLevelsLeaveNothingBehind) {
    Game::Live([](Game& game) { Finish(game, Words::BecomePlayer(60)); });
    Game::Live([](Game& game) {
        double settled = 0;
        for (int level = 1; level <= 500; ++level) {
            Finish(game, Words::Win(1, true));
            Sound::ForgetPlayed();
            Vibrator::TheDevice().Felt.clear();
            if (level % 20 == 0) fmt::print("after {} levels: {:.1f} MB\n", level, MegabytesInUse());
            if (level == 100) settled = MegabytesInUse();
        }
        EXPECT_LT(MegabytesInUse(), settled + 2);
    });
}
