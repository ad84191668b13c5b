#include "game/foundation/DateTimeUtils.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/social/UserProfileInfo.h"
#include "tests/game/playerdata/StartTest.h"

namespace {

constexpr double Year = 365 * 24, Hour = 1;

// A device whose clock may be wrong by hours or years after it was started anew.
struct WrongClock : StartTest {
    static ServerDataConfig::ServerData& Record() { return *Player().ServerData; }
    static ServerDataConfig::Harvest& Timers() { return *Record().HarvestData; }
    static FirebaseData::EventUserProgressCollection& Events() { return *Constant().UserEventProgressList; }

    static void TurnClock(double hours) { Device::SetClock(Device::UtcNow().AddHours(hours)); }
    static void PutAway() {
        Player().SaveLocalData();
        Stage::Pause(true);
        Kill();
    }
    static void RestartDevice(double hoursAhead, bool isOnline = false) {
        PutAway();
        Device::Restart();
        TurnClock(hoursAhead);
        Begin(isOnline);
    }
    // The server is heard again: in the running game, or when it is started the next time.
    static void HearTheTime(bool inTheSameRun) {
        if (!inTheSameRun) {
            PutAway();
            return Begin();
        }
        Device::SetInternet(true);
        TimeManager::Instance->SetGameClockFromServerTime(TrueTime().ToText("yyyy-MM-dd HH:mm:ss"), true);
    }
    static std::string Stamp(DateTime moment) { return std::to_string(moment.ToBinary()); }
    static double MinutesAgo(const std::string& stamp) {
        return GameClock::Since(DateTimeUtils::ReadTimestamp(stamp, DateTime::Min)).TotalMinutes();
    }
    static std::string Text(DateTime moment) { return moment.ToText("yyyy-MM-dd HH:mm:ss"); }
};

}

TEST_F(WrongClock, WhatWasNotedWhileItRanAheadCountsAsNowOnceTheServerTellsTheTime) {
    Begin();
    for (const bool inTheSameRun : {true, false}) {
        SCOPED_TRACE(inTheSameRun);
        RestartDevice(3 * Year);
        std::string* const stamps[] = {&Timers().InfiniteLivesRewardLostTimes, &Timers().NoAdsLostTimes,
                                       &Timers().HarvestLostTimes, &Record().SpinData->FreeSpinLostTimes,
                                       &Record().DailyBonusData->LastLoginTime};
        for (std::string* stamp : stamps) *stamp = Stamp(GameClock::Now());
        ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
        Preferences::SetText("LeaderboardPreviousFetchTime", Stamp(GameClock::UtcNow()));
        TurnClock(-3 * Year);
        HearTheTime(inTheSameRun);

        for (const std::string& stamp :
             {Timers().InfiniteLivesRewardLostTimes, Timers().NoAdsLostTimes, Timers().HarvestLostTimes,
              Record().SpinData->FreeSpinLostTimes, Record().DailyBonusData->LastLoginTime})
            EXPECT_NEAR(MinutesAgo(stamp), 0, 1) << stamp;
        EXPECT_NEAR(GameClock::Since(ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp).TotalMinutes(), 0,
                    1);
        EXPECT_FALSE(Preferences::Has("LeaderboardPreviousFetchTime"));
    }
}

TEST_F(WrongClock, WhatLiesInThePastOrOnlySecondsAheadStaysAsItWas) {
    Begin();
    const std::string past = Timers().HarvestLostTimes = Stamp(GameClock::Now().AddDays(-3));
    const std::string soon = Timers().NoAdsLostTimes = Stamp(GameClock::Now().AddSeconds(50));
    HearTheTime(true);
    EXPECT_EQ(Timers().HarvestLostTimes, past);
    EXPECT_EQ(Timers().NoAdsLostTimes, soon);
    EXPECT_EQ(Timers().DiceLostTimes, "None");
}

TEST_F(WrongClock, APeriodStandsStillWhileOnlyTheDeviceTellsTheTime) {
    Begin();
    Timers().NoAdsInfinitePowerTime = 7200;
    Timers().NoAdsLostTimes = Stamp(GameClock::Now().AddMinutes(-30));
    RestartDevice(Year);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 5400, 60);
    Clock::Step(600);
    Pass(0.1);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 4800, 60) << "but it runs while the game is played";
    Player().SaveLocalData();
    Kill();
    Begin(false);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 5400, 60) << "an absence counts once";

    TurnClock(-Year);
    HearTheTime(false);
    EXPECT_FALSE(TimedPeriod::NoAds.IsOver());
    // Where the server or the same run of the device tells it, time passes as ever.
    PutAway();
    Clock::Step(3 * 3600);
    Begin(false);
    EXPECT_TRUE(TimedPeriod::NoAds.IsOver());
}

TEST_F(WrongClock, APassAndItsFrameEndOnlyWhenTheServerSaysSo) {
    Begin();
    Events().MonthlyPass = MakeShared<MonthlyPassEventUserProgress>();
    Events().MonthlyPass->Id = "003";
    Events().MonthlyPass->SetEndTime(DateTimeUtils::LastTimestampOfCurrentMonth());
    const PremiumCollectionData frame{"frame", Events().MonthlyPass->EventEndTimeInUTCString};
    for (const bool isVip : {true, false}) {
        Events().MonthlyPass->HasPurchasedPass = isVip;
        RestartDevice(Year);
        EXPECT_FALSE(Events().MonthlyPass->HasEventTimerEnded());
        EXPECT_FALSE(frame.IsExpired());
        TurnClock(-Year);
        HearTheTime(false);
        EXPECT_FALSE(Events().MonthlyPass->HasEventTimerEnded());
    }
    Events().MonthlyPass->HasPurchasedPass = true;
    Clock::Step(30 * 24 * 3600);
    HearTheTime(false);
    EXPECT_TRUE(Events().MonthlyPass->HasEventTimerEnded());
    EXPECT_TRUE(frame.IsExpired());
}

// 10 March is the right day.
TEST_F(WrongClock, EventsThatNobodyCanBeInMakeWayAndThePassGoesOnInItsMonth) {
    Begin();
    const auto run = [](double hoursAhead) {
        auto progress = MakeShared<SkyDashEventUserProgress>();
        progress->Id = "006";
        progress->SetJoinTime(TrueTime().AddHours(hoursAhead));
        progress->EventStartTimeInUTCString = Text(TrueTime().AddHours(hoursAhead));
        progress->SetEndTime(TrueTime().AddHours(hoursAhead + 48));
        return progress;
    };
    for (const auto& [hoursAhead, isOver] : {std::pair(-5 * Hour, false), {12 * Hour, false}, {Year, true}}) {
        SCOPED_TRACE(hoursAhead);
        const auto dash = Events().SkyDash = run(hoursAhead);
        const std::string end = dash->EventEndTimeInUTCString;
        HearTheTime(true);
        EXPECT_EQ(dash->IsEventTimeOver(), isOver);
        EXPECT_EQ(dash->EventEndTimeInUTCString == end, !isOver);
    }

    const auto pass = Events().MonthlyPass = MakeShared<MonthlyPassEventUserProgress>();
    pass->Id = "003";
    pass->HasPurchasedPass = true;
    for (const auto& [end, endLater] : {std::pair("2026-03-31 23:59:59", "2026-03-31 23:59:59"),
                                        {"2027-05-31 23:59:59", "2026-03-31 23:59:59"},
                                        {"2026-02-28 23:59:59", "2026-02-28 23:59:59"}}) {
        pass->EventEndTimeInUTCString = end;
        HearTheTime(true);
        EXPECT_EQ(pass->EventEndTimeInUTCString, endLater);
    }
}
