/*
 * Checks the once-a-second beat of UnbiasedTime, its handling of a failing clock plugin, and the
 * fixed stepper CustomFixedStep. The fixture counts beats through the shared OnTimeUpdate event
 * while the tests pass game time, and a plugin made of lambdas stands in for the device's clock
 * service.
 */
#include "game/foundation/UnbiasedTime.h"

#include "tests/game/playerdata/StartTest.h"

class UnbiasedTimeTest : public StartTest {
protected:
    int ticks = 0;
    UnbiasedTimeTest() {
        // The handler holds this fixture, and the event is static, so the destructor has to clear
        // it before the fixture is gone.
        UnbiasedTime::OnTimeUpdate.Add([this] { ++ticks; });
    }
    ~UnbiasedTimeTest() override {
        UnbiasedTime::OnTimeUpdate.Clear();
        UnbiasedTime::Plugin.reset();
    }
    int TicksIn(double seconds) {
        ticks = 0;
        Pass(seconds);
        return ticks;
    }
};

TEST_F(UnbiasedTimeTest, BeatsOnceASecondWhileAScreenShowsTimes) {
    Begin();
    // Without a DashboardConfig there is no beat at all.
    EXPECT_EQ(TicksIn(5), 0);
    DashboardConfig::Instance = SceneObject::Create("Home")->Add<DashboardConfig>();
    DashboardConfig::Instance->SetEnabled(false);  // there is no screen for it to start
    // One beat more or less is allowed, as the ten seconds need not begin on a beat.
    EXPECT_NEAR(TicksIn(10), 10, 1);
    // A long pause is one beat, not many.
    ticks = 0;
    Clock::Step(30);
    Stage::Frame();
    EXPECT_EQ(ticks, 1);
}

TEST_F(UnbiasedTimeTest, ADeviceWithABrokenClockServiceIsReported) {
    Problems::Expect("UsingSystemTimeAndroid");
    Problems::Expect("UpdateTimeOffsetAndroid");
    int ended = 0;
    int64_t offset = 1'722'403'865;
    UnbiasedTime::Plugin = {.vtcOnSessionStart = [] {},
                            .vtcTimestampOffset = [&] { return offset; },
                            .vtcUsingDeviceTime = []() -> bool { throw std::runtime_error("oh"); },
                            .vtcOnSessionEnd = [&] { ++ended; }};
    Preferences::SetText("BaseAppVersion", "1.39");
    UnbiasedTime& time = *UnbiasedTime::Instance();
    time.SessionStart();
    EXPECT_EQ(Reported("dev_exception_event", "StartAndroid", "Exception"), 0) << "players from before 1.40 are known to have it";
    time.UpdateTimeOffset();
    EXPECT_EQ(Reported("dev_exception_event", "UpdateTimeOffsetAndroid", "Exception"), 1);
    EXPECT_TRUE(time.IsUsingSystemTime());
    EXPECT_EQ(Reported("dev_exception_event", "UnbiasedTime.UsingSystemTimeAndroid", "Exception"), 1);
    // Pausing the stage ends the plugin's session, once.
    Stage::Pause(true);
    EXPECT_EQ(ended, 1);
}

TEST(CustomFixedStep, CatchesUpWithinLimits) {
    int calls = 0;
    CustomFixedStep step(1, [&](float) { ++calls; });
    auto after = [&](float seconds) {
        calls = 0;
        step.Update(seconds);
        return calls;
    };
    // The first update calls at once, whatever its length. After that the time adds up, so two
    // halves of a second bring one call.
    EXPECT_EQ(after(0.1f), 1);
    EXPECT_EQ(after(0.5f), 0);
    EXPECT_EQ(after(0.5f), 1);
    // A jump of 60 seconds gives three calls under the default limit, and all 60 once
    // MaxAllowedTimeStep is 5.
    EXPECT_EQ(after(60), 3);
    EXPECT_EQ(after(0.1f), 1) << "the rest is dropped";
    step.MaxAllowedTimeStep = 5;
    EXPECT_EQ(after(60), 60);
    EXPECT_THROW(CustomFixedStep(0, [](float) {}), std::invalid_argument);
    EXPECT_THROW(CustomFixedStep(1, nullptr), std::invalid_argument);
}
