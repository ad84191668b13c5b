#include "tests/game/meta/Meta.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/motion/Animator.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/meta/dailybonus/DailyBonusDaysPopup.h"
#include "game/meta/dailybonus/DailyBonusRewardCollector.h"
#include "game/meta/dailybonus/DailyBonusSystem.h"
#include "game/meta/dailybonus/DailyBonusUI.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/social/profile/ProfileStatsPopup.h"

using namespace Meta;
using Collector = DailyBonusRewardCollector;
using ServerDataConfig::GetStreakCount;

namespace {

ServerDataConfig::DailyBonus& Record() { return *ServerDataConfig::Data()->DailyBonusData; }

// So many days in a row, the last of them some days ago
void Collected(int streak, int daysAgo) {
    Record() = {};
    for (int day = 1; day <= streak; day++) ServerDataConfig::AddStreakReward(day, {{"undo", "x" + std::to_string(day)}});
    ServerDataConfig::SetStreakCount(streak);
    if (streak > 0) Record().LastLoginTime = std::to_string(GameClock::Now().AddDays(-daysAgo).ToBinary());
}

struct Visit : Home {
    Visit(int streak, int daysAgo, int version = 2, Arrival arrival = WithPopups)
        : Home(
              7,
              [=] {
                  Collected(streak, daysAgo);
                  FirebaseData::GetDailyBonusData()->Version = version;
                  Preferences::SetInt("notificationPermission", 0);
              },
              arrival) {}
    void AwaitOffer() {
        ASSERT_TRUE(game.Until([&] { return game.Sees("CollectButton"); }, 20)) << game.Seen();
    }
    void Collect() {
        AwaitOffer();
        Tap(game, "CollectButton");
        Rest();
    }
    float Track() const {
        return DailyBonusUI::Instance->DailyBonusNewPopup->Get<DailyBonusNewPopupMapper>()->ScrollRect->Position().x;
    }
};

}

TEST(DailyBonus, FromTheThirdWeekOnEachHoldsWhatTheSecondDoes) {
    Home home(7);
    const struct {
        int day, start, place, like;
    } cases[] = {{22, 15, 8, 8}, {21, 8, 14, 14}, {15, 8, 8, 8}, {100, 92, 9, 9}, {14, 1, 14, 14}, {1, 1, 1, 1}};
    for (const auto& [day, start, place, like] : cases) {
        SCOPED_TRACE(day);
        EXPECT_EQ(Collector::GetStartValue(day), start);
        EXPECT_EQ(Collector::GetRopeConnectingIndex(day), place);
        EXPECT_EQ(Collector::DayOf(day).rewards[0].GetDisplayCount(),
                  Config().DailyBonus[like - 1]->rewards[0].GetDisplayCount());
    }
}

TEST(DailyBonus, TheFirstDayAsksForNotificationsAndHearsTheAnswer) {
    Visit visit(0, 0);
    const int coins = Balance("coins");
    Tap(visit.game, "CollectButton");
    EXPECT_EQ(Balance("coins"), coins + 200);
    EXPECT_EQ(GetStreakCount(), 1);
    Tap(visit.game, "notifPermissionPopup/cancelButton");
    visit.Rest();
    EXPECT_EQ(
        Reports("reward_granted", "daily_bonus").at(0).Properties,
        (EventProperties{
            .kingdom = "daily_bonus", .phylum = "collect", .order = "1", .value = 200, .value2 = 200, .totalValue = coins}));
    EXPECT_FALSE(visit.game.Sees("DailyBonusButton/Badge"));
}

// Who taps the bonus right after the dog's first meal has it open together with the dog's question.
TEST(DailyBonus, LeavesTheHomeScreenFreeThoughAnotherPopupHasOpenedWithIt) {
    Visit visit(2, 1);
    visit.AwaitOffer();
    DashboardAutoOpen::Instance->Run(NotificationPermissionManager::Instance->ShowPopup());
    visit.game.Pass(0.5);
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 3);
}

TEST(DailyBonus, ANewDayBeginsAtMidnight) {
    Visit visit(4, 0, 2, AtHome::Quiet);
    GameClock::SetTime(GameClock::Now().Date().AddDays(1).AddSeconds(-10).ToUtc());
    DailyBonusSystem::Instance->CheckDailyBonus(true, false);  // finds today collected
    EXPECT_TRUE(visit.game.Until([&] { return visit.game.Sees("5s"); }));
    EXPECT_EQ(DailyBonusSystem::GetCombackDuration(), 0);
    EXPECT_TRUE(visit.game.Until([&] { return visit.game.Sees("DailyBonusButton/Badge"); }));
    Tap(visit.game, "DailyBonusButton");
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 5);
    EXPECT_GT(TimedPeriod::DoubleRewards.Duration(), 0) << "which begin with the first event";
}

TEST(DailyBonus, AClockThatWentBackOffersNothing) {
    Visit visit(4, -3);
    visit.Rest();
    Tap(visit.game, "DailyBonusButton");
    visit.Rest();
    EXPECT_EQ(GetStreakCount(), 4);
    EXPECT_TRUE(Reports("reward_granted", "daily_bonus").empty());
    Tap(visit.game, "DailyBonusButton");
    EXPECT_TRUE(visit.game.Until([&] { return visit.game.Sees("OkButton"); })) << "the days so far";
}

TEST(DailyBonus, TheSecondWeekIsInViewAtEveryOpening) {
    Visit visit(10, 0, 2, AtHome::Quiet);
    for (int time = 0; time < 2; time++) {
        Tap(visit.game, "DailyBonusButton");
        ASSERT_TRUE(visit.game.Until([&] { return visit.game.Sees("OkButton"); }));
        EXPECT_EQ(visit.Track(), -1100);
        EXPECT_TRUE(visit.game.Sees("x9") && visit.game.Sees("10 Days"));
        Tap(visit.game, "OkButton");
        ExpectAtRest(visit.game);
        EXPECT_FALSE(DailyBonusUI::Instance->DailyBonusNewPopup);
    }
}

TEST(DailyBonus, ALongStreakThatBreaksBeginsAgainWithTheFirstWeeksRewards) {
    Visit visit(20, 3);
    const int coins = Balance("coins");
    ASSERT_TRUE(visit.game.Until([&] { return visit.game.Sees("Your 20 Day Bonus Streak broke!"); }));
    Tap(visit.game, "notifPermissionPopup/cancelButton");
    ASSERT_TRUE(visit.game.Until([&] { return visit.game.Sees("Cross"); }));
    EXPECT_EQ(Reports("game_action", "daily_bonus").at(0).Properties.value, 13);
    visit.AwaitOffer();
    EXPECT_EQ(visit.Track(), -100);
    visit.Collect();
    EXPECT_EQ(Balance("coins"), coins + 200);
    EXPECT_EQ(GetStreakCount(), 1);
    EXPECT_EQ(ServerDataConfig::GetBestStreak(), 20);
}

TEST(DailyBonus, NothingElseOpensBetweenTheQuestionAndTheBreak) {
    Visit visit(3, 2);
    Tap(visit.game, "notifPermissionPopup/cancelButton");
    for (int frames = 0; frames < 60 && !visit.game.Sees("DailyBonusNewPopup"); ++frames) {
        if (!visit.game.Sees("notifPermissionPopup")) visit.game.Back();
        visit.game.Pass(1 / 60.0);
    }
    EXPECT_TRUE(visit.game.Sees("DailyBonusNewPopup"));
    EXPECT_FALSE(visit.game.Sees("LeaveGame"));
}

TEST(DailyBonus, TheBreaksShowLeavesTheSoundSettingAlone) {
    Visit visit(3, 2);
    Tap(visit.game, "notifPermissionPopup/cancelButton");
    EXPECT_TRUE(visit.game.Until([&] { return Preferences::GetInt("sound_on") != 0 || visit.game.Sees("CollectButton"); }, 20));
    EXPECT_EQ(Preferences::GetInt("sound_on"), 0);
}

TEST(DailyBonus, AllowingNotificationsSavesTheStreakHoweverLongTheGap) {
    Visit visit(9, 40);
    Tap(visit.game, "yesButton");
    visit.game.Pass(8);
    visit.game.Tap("Allow");
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 10);
}

// The device may take its time, and the player be elsewhere by then.
TEST(DailyBonus, ALateAnswerOpensNothingBeneathAnotherScreen) {
    Visit visit(9, 40);
    Tap(visit.game, "yesButton");
    visit.game.Pass(1);
    ProfileStatsPopup::Instance->OpenProfileStatsPopup(true);
    visit.game.Pass(1);
    visit.game.Tap("Allow");
    visit.game.Pass(2);
    EXPECT_FALSE(visit.game.Sees("DailyBonusNewPopup"));
}

TEST(DailyBonus, WhatIsFreeForAWhileCountsInMinutes) {
    for (const char* name : {"infinite_dice", "infinite_slicer", "infinite_windmill", "infinite_life", "x2"}) {
        FirebaseData::DailyBonusReward reward;
        reward.rewardName = name;
        reward.rewardTime = 600;
        EXPECT_EQ(reward.GetRewardCount(), 10) << name;
    }
}

TEST(DailyBonus, AChestPaysAllThatItShows) {
    CurrentUserType = UserType::NO_BUY_IN_WITH_LIVES;
    Visit visit(6, 1, 2, AtHome::Quiet);
    Config().DailyBonus[6]->rewards.Add(Config().DailyBonus[0]->rewards[0]);
    FirebaseData::DailyBonusReward pieces;
    pieces.rewardName = "jigsaw_puzzle_piece";
    pieces.rewardQuantity = 3;
    Config().DailyBonus[6]->rewards.Add(pieces);
    ServerDataConfig::Data()->ConstantData->UserEventProgressList->JigsawPuzzle = MakeShared<JigsawPuzzleEventUserProgress>();
    const int coins = Balance("coins"), dice = Balance("lucky_dice");
    Tap(visit.game, "DailyBonusButton");
    visit.Collect();
    EXPECT_EQ(Balance("coins"), coins + 800 + 200);
    EXPECT_EQ(Balance("lucky_dice"), dice + 2);
    EXPECT_EQ(TimedPeriod::Lives.Duration(), 1800);
    EXPECT_EQ(Balance("jigsaw_puzzle_piece"), 3);
    EXPECT_EQ(ServerDataConfig::GetStreakReward(7)->Count(), 5);
}

TEST(DailyBonus, WithoutAConnectionItWaitsForOne) {
    Visit visit(1, 1, 2, AtHome::Quiet);
    Device::SetInternet(false);
    Tap(visit.game, "DailyBonusButton");
    visit.game.Pass(0.5);
    EXPECT_FALSE(DailyBonusUI::Instance->DailyBonusNewPopup);
    Device::SetInternet(true);
    Tap(visit.game, "Try Again");
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 2);
}

TEST(DailyBonus, AStreakWithoutHistoryBeginsAnew) {
    Home home(7, [] {
        Collected(5, 1);
        Record().dailyBonusStreakRewards.clear();
    });
    EXPECT_EQ(GetStreakCount(), 0);
}

// A table that is too short goes on with its last day.
TEST(DailyBonus, OpensAlsoOnADayThatNobodyConfigured) {
    Visit visit(13, 1, 2, AtHome::Quiet);
    Config().DailyBonus.pop_back();
    Tap(visit.game, "DailyBonusButton");
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 14);
}

// ---- The seven-day popup ----

TEST(SevenDays, TheWeekBeginsAgainAfterItsSeventhDay) {
    Visit visit(7, 1, 1);
    const int coins = Balance("coins");
    visit.AwaitOffer();
    EXPECT_FALSE(visit.game.Sees("Tick") || visit.game.Sees("Day 1") || visit.game.Sees("DailyBonusButton"));
    const auto saved = AtNextSave([] { return std::pair(Balance("coins"), GetStreakCount()); });
    visit.Collect();
    EXPECT_EQ(*saved, std::pair(coins + 200, 8));
    EXPECT_EQ(Balance("coins"), coins + 200);
    EXPECT_EQ(Reminders("daily bonus reward"), std::vector{24 * 60});
}

TEST(SevenDays, ADeclinedSaveBreaksTheStreak) {
    Visit visit(10, 2, 1);
    Tap(visit.game, "RevivePopup/CloseBtn");
    const auto breaks = Reports("game_action", "daily_bonus");
    ASSERT_EQ(breaks.size(), 2u);
    EXPECT_EQ(breaks[0].Properties.value, 3);
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 1);
}

TEST(SevenDays, WholeWeeksAreNoStreakToSave) {
    Visit visit(14, 2, 1);
    visit.AwaitOffer();
    EXPECT_EQ(GetStreakCount(), 0);
}

TEST(SevenDays, ADayThatWasMarkedButNotAddedIsRestoredOnce) {
    Visit visit(1, 0, 1, AtHome::Quiet);
    const int undos = Balance("undo");
    Record().isDaillyBonusCollect2xButNotAdd = true;
    DailyBonusDaysPopup::RestorDailyBonus();
    DailyBonusDaysPopup::RestorDailyBonus();
    EXPECT_EQ(Balance("undo"), undos + 4);
}

TEST(SevenDays, OpensAlsoOnADayThatNobodyConfigured) {
    Visit visit(6, 1, 1, AtHome::Quiet);
    Config().DailyBonusData->DailyRewards->DailyRewards.pop_back();
    DailyBonusSystem::Instance->CheckDailyBonus(true, false);
    visit.Collect();
    EXPECT_EQ(GetStreakCount(), 7);
}
