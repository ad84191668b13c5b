#include "game/hud/StreakMeter.h"

#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "tests/game/board/Table.h"

TEST(StreakMeter, FollowsTheRun) {
    Table table(12);
    StreakMeter& meter = *StreakMeter::Instance;
    const auto tell = [&](StreakEvent event, int streak) {
        meter.Streak = streak;
        meter.Update_Streak(event);
        return meter.currentRunningStreakAnimation;
    };
    const auto match = [&](int icon, int streak) {
        meter.AddToStreakIconIndex(icon);
        return tell(StreakEvent::Match, streak);
    };
    EXPECT_EQ(tell(StreakEvent::Match, 0), "");
    EXPECT_EQ(match(0, 1), "firststreakanim");
    EXPECT_EQ(match(1, 2), "secondstreakanim");
    EXPECT_EQ(match(2, 3), "thirdstreakanim");
    EXPECT_EQ(tell(StreakEvent::Undo, 2), "thirdstreak_undo_anim");
    EXPECT_EQ(match(3, 3), "thirdstreakanim");

    // A draw empties it, and taking that back fills it again with the last three cards.
    EXPECT_EQ(tell(StreakEvent::Break, 3), "thirdstreak_break_anim");
    EXPECT_EQ(meter.oldStreakValue, 0);
    meter.StreakDots[0]->SetSprite("");
    EXPECT_EQ(tell(StreakEvent::Undo, 3), "thirdstreak_break_undo_anim");
    EXPECT_EQ(meter.oldStreakValue, 3);
    EXPECT_EQ(meter.StreakDots[0]->Sprite(), "level/streak_diamond");

    // What is played while the full meter celebrates begins the next run.
    match(0, 4);
    EXPECT_EQ(match(0, 5), "fivestreakanim");
    table.game.Pass(0.3);
    for (int icon : {2, 3}) meter.AddToStreakIconIndex(icon);
    meter.Streak = 0;
    meter.pendingExtraStreaks = 2;
    ASSERT_TRUE(table.game.Until([&] { return meter.currentStreakLongAnimation.empty(); }, 5));
    EXPECT_EQ(meter.Streak, 2);
    EXPECT_EQ(meter.currentRunningStreakAnimation, "secondstreakanim");
    EXPECT_EQ(meter.StreakDots[1]->Sprite(), "level/streak_club");
    EXPECT_EQ(tell(StreakEvent::Break, 2), "secondstreak_break_anim");
}

// Cards played in a hurry while the meter celebrates can fill it once more.
TEST(StreakMeter, AQuickPlayerGetsEveryReward) {
    Table table(12);
    StreakMeter& meter = *StreakMeter::Instance;
    for (int icon = 0; icon < 12; icon++) meter.AddToStreakIconIndex(icon % 4);
    meter.Streak = 5;
    meter.StreakUpdateAnim(nullptr);
    table.game.Pass(0.6);  // the next run has begun
    meter.pendingExtraStreaks = 6;
    ASSERT_TRUE(table.game.Until([&] { return meter.Streak_Total == 2; }, 5));
    ASSERT_TRUE(table.game.Until([&] { return meter.currentStreakLongAnimation.empty(); }, 5));
    EXPECT_EQ(meter.Streak, 1);
    table.game.Pass(2);
    EXPECT_TRUE(table.IsReady());
}
