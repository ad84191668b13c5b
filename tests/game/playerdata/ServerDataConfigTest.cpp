/*
 * Checks the rules through which the game reads and changes the player's record: limits on levels
 * and areas, histories of bounded length, weekly counts, and parts made on demand. A typical test
 * writes raw values into the record or the remote configuration, calls a ServerDataConfig
 * function, then looks at both the answer and what is stored. The two can differ on purpose, since
 * several rules limit what is seen and leave the record alone. Time comes from the device and game
 * clocks, which tests move to reach the edge of a day, week or offer.
 */
#include "game/playerdata/ServerDataConfig.h"

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EngagementWinTracking.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/social/UserProfileInfo.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using namespace ServerDataConfig;

class ServerDataConfigTest : public PlayerDataTest {};

TEST_F(ServerDataConfigTest, NoRuleSeesALevelBeyondTheLast) {
    // Reading caps the level at 13501 and leaves the stored number as it is: 99999 is seen as
    // 13501 but stays 99999. There is no lower limit, so -3 comes through.
    for (auto [stored, seen] : {std::pair(13500, 13500), {13501, 13501}, {99999, 13501}, {-3, -3}}) {
        Constant().CurrentLevelIndex = stored;
        EXPECT_EQ(CurrentLevelIndex(), seen);
        EXPECT_EQ(Constant().CurrentLevelIndex, stored);
    }
    // With both parts of the record gone, the readers answer zero instead of failing.
    Record().ConstantData = nullptr;
    Record().CurrentData = nullptr;
    EXPECT_EQ(CurrentLevelIndex() + CurrentLevelAttempts() + AttemptSinceAdShown(), 0);
}

TEST_F(ServerDataConfigTest, ThePuzzlesGoOnInTheSecondHalfOfTheLastPack) {
    Problems::Expect("ServerDataConfig.CurrentDaviLevelIndex");
    auto pack = MakeShared<FirebaseData::DaviDailyPuzzleLevels>();
    pack->start = 101;
    pack->end = 200;
    Config().DaviDailyPuzzles = {pack};
    // Past the end at 200, play repeats levels 150 to 200, a round of 51. So 201 gives 150, 251
    // gives 200, and 252 starts the round again at 150.
    for (auto [level, played] : {std::pair(0, 0), {200, 200}, {201, 150}, {251, 200}, {252, 150}}) {
        Constant().DaviDailyPuzzleProgress->CurrentLevel = level;
        EXPECT_EQ(CurrentDaviLevelIndex(), played);
    }
    // The loop ended on 252, whose report has been made, so reading it again must not add an
    // event.
    size_t reports = AnalyticsSDK::Reported().size();
    CurrentDaviLevelIndex();
    EXPECT_EQ(AnalyticsSDK::Reported().size(), reports);  // the same level is reported once
}

TEST_F(ServerDataConfigTest, APlayerBeyondTheLastAreaSeesItCompleted) {
    for (int index = 1; index <= 10; ++index) {
        FirebaseData::Bundle& area = FirebaseConfig::Instance->AssetBundleData->Areas.emplace_back();
        area.BundleData.BundleIndex = index;
        area.BundleData.AreaId = 100 + index;
    }
    // If this bundle counted as an area, the last index would be 20000, and the 12 used below
    // would not lie beyond the end.
    FirebaseConfig::Instance->AssetBundleData->Areas.emplace_back().BundleData.BundleIndex = 20000;  // no area

    // Index 9 is within the ten areas, so the record's own object comes back.
    Record().Area->CurrentAreaUnlockedIndex = 9;
    EXPECT_EQ(GetAreaData(), Record().Area);
    // Index 12 is beyond the last area, so readers see area 10 with id 110, still to be unlocked,
    // while the record keeps 12.
    Record().Area->CurrentAreaUnlockedIndex = 12;
    EXPECT_EQ(CurrentAreaUnlockedIndex(), 10);
    EXPECT_EQ(CurrentAreaId(), 110);
    EXPECT_TRUE(IsAreaNeedToUnlocked());
    EXPECT_EQ(Record().Area->CurrentAreaUnlockedIndex, 12);
    // Once the area is completed and its rewards are collected, the stored object is handed out
    // again, even though its index is still 12.
    Record().Area->IsAreaCompleted = Record().Area->IsAreaCompleteRewardsCollected = true;
    EXPECT_EQ(GetAreaData(), Record().Area);
}

TEST_F(ServerDataConfigTest, ARecordFromBeforeTheWindmillGetsOne) {
    Config().ConstantData->WindMillCardCount = 4;
    EXPECT_FALSE(DiceData());
    // The first read makes the missing part with the configured count of 4. The 1 written next
    // survives another read, so the part is kept in the record and not made anew.
    EXPECT_EQ(WindMillCardData()->Counts, 4);
    WindMillCardData()->Counts = 1;
    EXPECT_EQ(WindMillCardData()->Counts, 1);
    EXPECT_EQ(Boosters().Count(), 1);
}

TEST_F(ServerDataConfigTest, TheLastFivePurchasesAreKept) {
    Record().InAppPurchaseData = MakeShared<InAppPurchasingData>();
    // A purchase without a product name is not counted, so the player remains unpaid.
    RecordIapTransaction("", 1, "EUR");
    EXPECT_FALSE(IsAPaidUser());
    // Six purchases with prices 1 to 6 leave those priced 2 to 6, oldest first. The total still
    // counts six, and the product name decides between the sources store and vip.
    for (int i = 1; i <= 6; ++i) RecordIapTransaction(i == 6 ? "dozarodev_vip_pass" : "pack", i, "EUR");
    const auto& kept = Record().InAppPurchaseData->RecentTransactions;
    ASSERT_EQ(kept.Count(), 5);
    EXPECT_EQ(kept[0].LocalPrice, 2);
    EXPECT_EQ(kept[0].Source, "store");
    EXPECT_EQ(kept[4].Source, "vip");
    EXPECT_EQ(kept[4].TimestampUnix, GameClock::UtcNow().ToUnixSeconds());
    EXPECT_EQ(Record().InAppPurchaseData->TotalIapPackCount, 6);
    EXPECT_EQ(Constant().LastIAPDate, "2026-03-10");
}

TEST_F(ServerDataConfigTest, WinsAreRememberedForAWeek) {
    Record().EngagementWinTracking = MakeShared<EngagementWinTracking>();
    // Today is 2026-03-10. The win raises its 300 to 301 and clears out other entries: 03-02 is
    // eight days old, 03-11 lies ahead, and two keys are not dates written as yyyy-MM-dd. 03-03,
    // exactly seven days back, stays.
    Record().EngagementWinTracking->DailyWins = {{"2026-03-02", 1},    {"2026-03-03", 20}, {"2026-03-10", 300},
                                                 {"2026-03-11", 4000}, {"bad", 50000},     {"2026-3-9", 7}};
    RecordLevelWin();
    EXPECT_EQ(Record().EngagementWinTracking->DailyWins, (std::map<std::string, int>{{"2026-03-03", 20}, {"2026-03-10", 301}}));
    // Today's 301 wins are left out of the sum; the 20 from 03-03 are what remains.
    EXPECT_EQ(GetLevelsWonInLast7Days(), 20);
}

TEST_F(ServerDataConfigTest, AWeekOfWinsBeginsOnMonday) {
    Record().CurrentData->AttemptNumber = 1;
    UpdateWeeklyWins();
    // 15 March 2026 is a Sunday, so a win at 23:00 still joins Tuesday's in the same week.
    Device::SetClock(DateTime(2026, 3, 15, 23, 0, 0, DateTime::Kind::Utc));
    UpdateWeeklyWins();
    EXPECT_EQ(GetCurrentUserProfileInfo()->WeeklyWins.ThisWeek(), 2);
    Record().CurrentData->AttemptNumber = 2;
    Device::SetClock(DateTime(2026, 3, 16, 1, 0, 0, DateTime::Kind::Utc));
    // On Monday the count reads as zero before a new win has been stored. The next win then starts
    // from 1, while the best week stays at 2.
    EXPECT_EQ(GetCurrentUserProfileInfo()->WeeklyWins.ThisWeek(), 0);
    UpdateWeeklyWins();
    const auto& wins = GetCurrentUserProfileInfo()->WeeklyWins;
    EXPECT_EQ(wins.CurrentWins, 1);
    EXPECT_EQ(wins.MaxWins, 2);
    EXPECT_EQ(wins.WeekIndex, 12);
    // Two wins came at attempt 1 and the third at attempt 2, so the third does not count as a
    // first try.
    EXPECT_EQ(GetCurrentUserProfileInfo()->FirstTryWins, 2);
}

TEST_F(ServerDataConfigTest, NewYearDoesntEndAWeekOfWins) {
    // 28 December 2026 is a Monday, so its week runs to 3 January 2027 and the count climbs to 4
    // across the new year. Monday 4 January starts again at 1.
    const std::pair<const char*, int> wins[] = {
        {"2026-12-28", 1}, {"2026-12-31", 2}, {"2027-01-01", 3}, {"2027-01-03", 4}, {"2027-01-04", 1}};
    for (const auto& [day, ofTheWeek] : wins) {
        Device::SetClock(*DateTime::Parse(day, "yyyy-MM-dd", DateTime::Kind::Utc));
        UpdateWeeklyWins();
        EXPECT_EQ(GetCurrentUserProfileInfo()->WeeklyWins.ThisWeek(), ofTheWeek) << day;
    }
}

TEST_F(ServerDataConfigTest, TheStreakKeepsItsLastFifteenRewards) {
    Record().DailyBonusData = MakeShared<DailyBonus>();
    EXPECT_TRUE(AreDailyBonusRewardsEmpty());
    // The sixteenth day pushes out the first, which leaves days 2 to 16.
    for (int day = 1; day <= 16; ++day) AddStreakReward(day, {{.rewardName = "undo", .rewardValue = std::to_string(day)}});
    EXPECT_FALSE(GetStreakReward(1));
    EXPECT_EQ(GetStreakReward(16)->front().rewardValue, "16");
    EXPECT_EQ(Record().DailyBonusData->dailyBonusStreakRewards.Count(), 15);
    // Day 1 begins a new streak: the 15 kept rewards go, and its own entry is left, even with no
    // rewards in it.
    AddStreakReward(1, {});
    EXPECT_EQ(Record().DailyBonusData->dailyBonusStreakRewards.Count(), 1);

    SetStreakCount(8);
    // A lower count does not pull the best streak down from 8.
    SetStreakCount(7);
    EXPECT_EQ(GetBestStreak(), 8);
    EXPECT_EQ(GetOldStreakCount(), 0);
}

TEST_F(ServerDataConfigTest, TheNoAdsOfferRunsForItsTime) {
    Record().HarvestData = MakeShared<Harvest>();
    EXPECT_FALSE(IsNoAdsOfferRunning());
    Record().HarvestData->NoAdsOfferInfinitePowerTime = 3600;
    EXPECT_TRUE(IsNoAdsOfferRunning());  // no start was stored: it begins now
    Record().HarvestData->NoAdsOfferLostTimes = std::to_string(GameClock::Now().ToBinary());
    GameClock::SetTime(GameClock::UtcNow().AddSeconds(3590));
    EXPECT_TRUE(IsNoAdsOfferRunning());
    // The clock has already moved 3590 seconds, so this makes 3600. The offer is over at exactly
    // its full length, not one second later.
    GameClock::SetTime(GameClock::UtcNow().AddSeconds(10));
    EXPECT_FALSE(IsNoAdsOfferRunning());
}

TEST_F(ServerDataConfigTest, MissingPartsAreMadeOnFirstUse) {
    Record().LivesData = nullptr;
    EXPECT_EQ(GetLivesData()->Lives, 5);
    // Reading the 2 back shows that the lives made by the first call were stored in the record.
    GetLivesData()->Lives = 2;
    EXPECT_EQ(GetLivesData()->Lives, 2);
    SetAppVersion("1.80");
    EXPECT_EQ(GetAppVersion(), "1.80");
}
