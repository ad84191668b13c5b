#include "game/match/StreakRewardCoin.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "tests/Game.h"

TEST(StreakRewardCoin, ItsWayBendsToOneSideAndThenToTheOther) {
    const std::vector<Vector3> way = StreakRewardCoin::GetPoints({0, 0, 0}, {1000, 0, 0}, 5, 0.1f, 0.2f, true);
    const float heights[] = {0, -50, 0, 100, 0};
    for (int i = 0; i < 5; i++) {
        EXPECT_NEAR(way[i].x, 250 * i, 0.01);
        EXPECT_NEAR(way[i].y, heights[i], 0.01);
    }
    EXPECT_NEAR(StreakRewardCoin::GetPoints({0, 0, 0}, {1000, 0, 0}, 5, 0.1f, 0.2f, false)[1].y, 100, 0.01);
    EXPECT_NEAR(StreakRewardCoin::GetPoints({0, 0, 0}, {0, 400, 0}, 5, 0.1f, 0.2f, true)[1].y, 100, 0.01) << "straight up";
}

TEST(StreakRewardCoin, ArrivesAfterItsDelayUnlessItIsHidden) {
    Game game("Startup/Persistent");
    const Ref<SceneObject> target = SceneObject::Create("target");
    target->SetPosition({300, 200, 0});
    const auto make = [] { return Templates::Make("Hud/StreakRewardCoin")->Get<StreakRewardCoin>(); };
    const Ref<StreakRewardCoin> there = make(), back = make(), hidden = make();
    hidden->Object().SetActive(false);
    int arrived = 0;
    for (const Ref<StreakRewardCoin>& coin : {there, hidden}) coin->AnimateToWallet(0.2f, target, [&] { arrived++; }, false);
    back->AnimateToStreak(0.2f, target, [&] { arrived++; });

    game.Pass(0.95);
    EXPECT_EQ(arrived, 0);
    game.Pass(0.2);
    EXPECT_EQ(arrived, 2);
    EXPECT_NEAR(there->Object().WorldPosition().y, 230, 0.01);
    EXPECT_FALSE(back);
}
