#include "game/screens/InputLock.h"

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "engine/time/Wait.h"
#include "engine/ui/Taps.h"
#include "game/screens/InputController.h"
#include "tests/Game.h"

static bool IsHeard() {
    EXPECT_EQ(Taps::AreAllowed(), InputController::CanInput);
    return Taps::AreAllowed();
}

static Task<> Fail() {
    const InputLock quiet;
    co_await Seconds(1);
    throw std::runtime_error("broken");
}

TEST(InputLock, EndsWithTheLastOfItsOwners) {
    Game game;
    Problems::Expect("broken");
    Start(Fail());
    Start(InputLock::For(2));
    std::function<void()> next = [quiet = InputLock()] {};
    game.Pass(1.5);
    EXPECT_FALSE(IsHeard());
    game.Pass(1);
    EXPECT_FALSE(IsHeard());
    next = nullptr;
    EXPECT_TRUE(IsHeard());
}

TEST(InputLock, AQuestionIsHeardThroughAnyOfThem) {
    const InputLock before;
    {
        const TapWanted asking;
        const InputLock later;
        EXPECT_TRUE(IsHeard());
    }
    EXPECT_FALSE(IsHeard());
}

TEST(InputLock, OfAnEarlierTimeCountsNoMore) {
    std::optional<InputLock> forgotten(std::in_place);
    InputLock::EndAll();
    const std::optional<InputLock> copy = forgotten;
    EXPECT_TRUE(IsHeard());
    const InputLock quiet;
    forgotten.reset();
    EXPECT_FALSE(IsHeard());
}

TEST(InputLock, EndsOnceBeforeItsOwner) {
    InputLock quiet;
    const InputLock other;
    quiet.End();
    quiet.End();
    EXPECT_FALSE(IsHeard());
}
