#include "game/rewards/DooberIcon.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "tests/Game.h"

namespace {

struct Doobers : testing::Test {
    Game game{"Developer/DooberIcon"};
    DooberIcon& icon = *game.Find("DooberIcon")->Get<DooberIcon>();
    int landed = 0;

    void Fly(DooberAnimationType type, int count, int first) {
        icon.dooberType = type;
        icon.DooberCount = count;
        icon.CountDoober = type == DooberAnimationType::Leaderboard ? 0 : count;
        icon.OnFeedback.Add([this] { landed++; });
        for (int slot = 0; slot <= first; slot++) icon.DooberParent->Child(slot)->SetActive(true);
    }
};

}

TEST_F(Doobers, TheLastGemEndsTheShow) {
    icon.IsXLVersionRunning = true;
    Fly(DooberAnimationType::MonthlyPass, 3, 3);
    game.Pass(1.1);
    EXPECT_EQ(landed, 3);
    EXPECT_EQ(icon.IconAnimator->Current(), "Gem_fdbk");
    game.Pass(0.4);
    EXPECT_EQ(icon.IconAnimator->Current(), "XL_Color");
    EXPECT_EQ(icon.CountDoober, 0);
    EXPECT_FALSE(icon.DooberParent->IsActive());
}

TEST_F(Doobers, TrophiesCountUp) {
    Fly(DooberAnimationType::Leaderboard, 3, 2);
    game.Pass(1.1);
    EXPECT_EQ(icon.CountDoober, 2);
    icon.DooberParent->Child(3)->SetActive(true);
    game.Pass(1.1);
    EXPECT_EQ(icon.IconAnimator->Current(), "Trophy_Spin_Jump");
    EXPECT_EQ(icon.CountDoober, 0);
    EXPECT_TRUE(icon.DooberParent->IsActive());
}

TEST_F(Doobers, UnderDoubleRewardsHalfOfThemWaitForTheOthers) {
    Preferences::SetInt("Is2xInfinite", 1);
    int said = 0;
    icon.OnDoubled.Add([&](int count) { said = count; });
    Fly(DooberAnimationType::Jigsaw, 5, 2);
    icon.DooberParent->Child(0)->GetBelow<Animator>()->Play("Doubles");
    game.Pass(1.6);
    EXPECT_EQ(said, 5);
    EXPECT_EQ(landed, 0);
    game.Pass(1.2);
    EXPECT_EQ(landed, 5);
    EXPECT_FALSE(icon.DooberParent->IsActive());
}
