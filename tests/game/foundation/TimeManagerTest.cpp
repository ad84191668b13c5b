/*
 * Checks which time the game believes when the device's clock, its time zone, a restart of the
 * device or the server disagree. The tests change the simulated Device, restart the game online or
 * offline, and then compare GameClock and EventClock with the true time. The game's clock may
 * follow the device when there is nothing better, but the clock for events waits for the server's
 * word. Reported analytics events show which of these cases was recognised.
 */
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/EventClock.h"
#include "tests/game/playerdata/StartTest.h"

// What time the player sees, by how far the game's clock is from the true one.
class TimeManagerTest : public StartTest {
protected:
    // Rounded to whole minutes, so the seconds that pass during a start don't count as an error.
    static int MinutesOff() { return static_cast<int>(std::lround((GameClock::UtcNow() - TrueTime()).TotalMinutes())); }
    static bool IsReliable() { return TimeManager::Instance->IsTimeReliable(); }
    // Turns from where the clock stands now, so repeated calls add up.
    static void TurnClock(double hours) { Device::SetClock(Device::UtcNow().AddHours(hours)); }
    // Leaves the game properly and comes back much later.
    static void Restart(bool isOnline, double hoursLater = 0) {
        Stage::Pause(true);
        Kill();
        // The hours pass while no game exists, so the next start has to work them out for itself.
        Clock::Step(hoursLater * 3600);
        Begin(isOnline);
    }
};

TEST_F(TimeManagerTest, TurningTheDevicesClockWinsNothing) {
    TurnClock(30);
    Begin();
    EXPECT_EQ(MinutesOff(), 0) << "the server tells the time";
    // The turns pile up over the rounds, and each is tried while playing, in the background and
    // across an offline start.
    for (double hours : {24.0, -72.0, 24.0 * 365}) {
        TurnClock(hours);
        EXPECT_EQ(MinutesOff(), 0) << "while playing";
        Stage::Pause(true);
        Clock::Step(3600);
        TurnClock(hours);
        SceneObject::Destroy(SplashScreen::Instance);
        Stage::Pause(false);
        EXPECT_EQ(MinutesOff(), 0) << "after an hour in the background";
        Restart(false, 5);
        EXPECT_EQ(MinutesOff(), 0) << "after five hours without the game, offline";
        EXPECT_TRUE(IsReliable());
    }
}

TEST_F(TimeManagerTest, ANightAsleepWithTheWindowOpenCounts) {
    Begin();
    const DateTime evening = GameClock::UtcNow();
    Device::PassBy(TimeSpan::FromHours(8));  // nobody tells the game
    Pass(0.1);
    EXPECT_EQ(std::lround((GameClock::UtcNow() - evening).TotalMinutes()), 8 * 60);
}

TEST_F(TimeManagerTest, NoDayComesTwice) {
    Begin();
    Stage::Pause(true);
    Kill();
    // In the tests without a device restart a turned clock is seen through even offline. After
    // one, the start has just the saved time to compare with, and a clock that is a day behind it
    // loses.
    Device::Restart();
    TurnClock(-24);
    Begin(false);
    EXPECT_EQ(MinutesOff(), 0) << "it goes on from the last known time";
    EXPECT_FALSE(IsReliable());
    EXPECT_EQ(Reported("timer_v2", "anamoly", "event_hide"), 1);

    // The server's word ends the doubt, though the clock was right.
    Device::SetInternet(true);
    // The time told equals the time shown, yet it still has to clear the doubt and be reported as
    // an adjustment.
    TimeManager::Instance->SetGameClockFromServerTime(TrueTime().ToText("yyyy-MM-dd HH:mm:ss"), true);
    EXPECT_TRUE(IsReliable());
    EXPECT_EQ(Reported("timer_v2", "adjustment", "server_time"), 1);
}

// An event that ended there would be lost, with all that was won or paid for in it.
TEST_F(TimeManagerTest, NoEventEndsOnTheWordOfTheDeviceAlone) {
    const auto minutesOffForEvents = [] { return std::lround((EventClock::UtcNow() - TrueTime()).TotalMinutes()); };
    Begin();
    Stage::Pause(true);
    Device::Restart();
    TurnClock(7 * 24);
    // Starting again must not wear the doubt down: at each of the three offline starts the game's
    // clock is 7 * 24 * 60 = 10080 minutes ahead and the event clock is still right.
    for (int start = 0; start < 3; ++start) {
        Restart(false);
        EXPECT_EQ(MinutesOff(), 7 * 24 * 60);
        EXPECT_EQ(minutesOffForEvents(), 0);
    }
    Stage::Pause(true);
    Device::Restart();
    // Takes back the week added above, so the device tells the true time again.
    TurnClock(-7 * 24);
    Restart(false);
    EXPECT_EQ(minutesOffForEvents(), 0) << "somebody has put the clock right";
    Restart(true, 5);
    EXPECT_EQ(minutesOffForEvents(), 0) << "the time without the game counts as soon as the server says so";
}

TEST_F(TimeManagerTest, ATravellerLosesNothing) {
    Device::SetTimeZone("UTC-2");
    Begin();
    const DateTime atHome = GameClock::Now();
    // In this notation the sign is reversed: UTC-2 is two hours ahead of UTC and UTC+8 eight
    // behind. Twelve hours later the local time is therefore 12 - 10 = 2 hours on.
    Device::SetTimeZone("UTC+8");
    Restart(false, 12);
    EXPECT_EQ(MinutesOff(), 0);
    EXPECT_TRUE(IsReliable());
    EXPECT_EQ(std::lround((GameClock::Now() - atHome).TotalHours()), 2) << "twelve hours later and ten hours further west";
    // Even after a device restart the time stays reliable, since the clock was not turned.
    Device::Restart();
    Restart(false, 12);
    EXPECT_EQ(MinutesOff(), 0);
    EXPECT_TRUE(IsReliable());
}

TEST_F(TimeManagerTest, AClockThatIsNearlyRightStaysAsItIs) {
    Begin();
    auto tell = [](double secondsAhead) {
        const DateTime time = GameClock::UtcNow().AddSeconds(secondsAhead);
        TimeManager::Instance->SetGameClockFromServerTime(time.ToText("yyyy-MM-dd HH:mm:ss"), true);
    };
    const DateTime before = GameClock::UtcNow();
    // A difference of 59 seconds is ignored and not reported, while 61 seconds are applied.
    tell(59);
    EXPECT_EQ(GameClock::UtcNow(), before);
    EXPECT_EQ(AnalyticsSDK::Reported("timer_v2").size(), 0u);
    tell(61);
    EXPECT_EQ(std::lround((GameClock::UtcNow() - before).TotalSeconds()), 61);
    EXPECT_EQ(Reported("timer_v2", "adjustment", "server_time"), 1);
    // A text that is no time is reported as "none".
    TimeManager::Instance->SetGameClockFromServerTime("tomorrow", true);
    EXPECT_EQ(Reported("timer_v2", "adjustment", "none"), 1);
}

TEST_F(TimeManagerTest, ADevelopersGameRunsAhead) {
    Begin();
    TimeManager& time = *TimeManager::Instance;
    time.SetTestingMode(true);
    time.SetTimeDuration(90);
    time.ForceApplyTimeDuration();
    EXPECT_EQ(MinutesOff(), 90);
    // The 90 minutes of testing mode have to survive a restart.
    Restart(false);
    Pass(0.1);
    EXPECT_EQ(MinutesOff(), 90);
}

TEST_F(TimeManagerTest, KnowsTheMonthsLastMoment) {
    GameClock::SetTime(DateTime(2026, 12, 31, 8, 0, 0, DateTime::Kind::Utc));
    // One tick before the next month begins, here across the turn of the year.
    EXPECT_EQ(DateTimeUtils::LastTimestampOfCurrentMonth(), DateTime(2027, 1, 1) - TimeSpan(1));
    EXPECT_EQ(DateTimeUtils::StartTimestampOfCurrentMonth(), DateTime(2026, 3, 1));
    // A text that is no timestamp gives the fallback passed in.
    EXPECT_EQ(DateTimeUtils::ReadTimestamp("None", DateTime::Max), DateTime::Max);
}
