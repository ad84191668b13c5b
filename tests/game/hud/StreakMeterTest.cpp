#include "game/hud/StreakMeter.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "tests/game/attempt/LevelReader.h"
#include "tests/game/board/Table.h"
#include "tests/game/specials/Powers.h"

namespace {

// Twelve cards in a row of ranks, from the slot 0 on
constexpr auto TwoRows =
    R"json("NumOfCards":12,"MapSequence":[1,2,3,4,5,6,7,8,9,10,11,12],"CardRotation":[0,0,0,0,0,0,0,0,0,0,0,0],
        "CardPosition":["(-400,100)","(-250,100)","(-100,100)","(50,100)","(200,100)","(350,100)",
                        "(-400,-80)","(-250,-80)","(-100,-80)","(50,-80)","(200,-80)","(350,-80)"],
        "NumberOfDeckCards":40,"DeckFirstCard":0)json";

void Replace(Ref<SceneObject>& reward, StreakReward::Kind kind, int value) {
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    SceneObject::Destroy(reward);
    reward = Templates::Make(rewards.Rewards.Get()[kind], rewards.Rewards_Parent);
    reward->Get<StreakReward>()->SetNewRewardData(value);
}

}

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

// More cards than fill it may have been played before the next run begins, and a draw doesn't take that.
TEST(StreakMeter, NoCardOfAQuickPlayerCountsTwice) {
    Table table(12);
    StreakMeter& meter = *StreakMeter::Instance;
    for (int icon = 0; icon < 15; icon++) meter.AddToStreakIconIndex(icon % 4);
    meter.Streak = 5;
    meter.StreakUpdateAnim(nullptr);
    meter.pendingExtraStreaks = 7;
    table.game.Pass(0.6);
    meter.BreakStreak();
    for (int card = 0; card < 3; card++) {
        ++meter.pendingExtraStreaks;
        meter.StreakUpdateAnim(nullptr);
    }
    EXPECT_EQ(meter.Streak + meter.pendingExtraStreaks, 10);
    ASSERT_TRUE(table.game.Until([&] { return meter.Streak_Total == 3; }, 10));
    ASSERT_TRUE(table.game.Until([&] { return meter.currentStreakLongAnimation.empty(); }, 5));
    EXPECT_EQ(meter.Streak, 0);
    EXPECT_EQ(meter.Streak_Total, 3);
}

// The first reward's cards are still being sorted into a big talon when the second meter is full.
TEST(StreakMeter, ASecondRewardWaitsForTheFirst) {
    Table table{std::string(TwoRows)};
    Replace(StreakRewardManager::Instance->Current_Reward, StreakReward::ExtraCards, 3);
    Replace(StreakRewardManager::Instance->Next_Reward, StreakReward::ExtraCards, 2);
    const int before = table.Board().Deck_Cards.Count();
    for (int slot = 0; slot < 10; slot++)
        ASSERT_TRUE(table.game.Until([&] { return table.Tap(*table.At(slot)), !table.At(slot)->IsOnTable(); }, 5)) << slot;
    table.game.Pass(8);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), before + 5);
}

// Both meters were filled in a hurry, and the first one still celebrates.
TEST(StreakMeter, ADrawDoesNotTakeTheSecondReward) {
    Table table{std::string(TwoRows)};
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    for (Ref<SceneObject>* reward : {&rewards.Current_Reward, &rewards.Next_Reward}) Replace(*reward, StreakReward::Coins, 50);
    GameStateManager::SetStreakReward(StreakReward::Coins, 50);
    WatchInterruptedLevel();
    for (int slot = 0; slot < 11; slot++) {
        table.Tap(*table.At(slot));
        table.game.Pass(0.15);
    }
    Powers::Draw(table);
    const auto standing = [] { return std::pair(StreakMeter::Instance->Streak_Total, StreakMeter::Instance->Streak); };
    EXPECT_EQ(standing(), std::pair(2, 1));

    // The draw goes back, then the card beyond the second run, and then the one that filled it.
    for (const auto& expected : {std::pair(2, 1), {2, 0}, {1, 4}}) {
        Powers::Undo(table);
        EXPECT_EQ(standing(), expected);
    }
}
