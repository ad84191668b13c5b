/*
 * Checks the developer panel in a simulated game. The first test makes its scene before and after
 * internal_build is stored and expects to see it only the second time. The second types minutes
 * into the panel and measures how far GameClock then runs ahead of the device's clock.
 */
#include "game/developer/TestingControls.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Settings.h"
#include "game/foundation/TimeManager.h"
#include "tests/Game.h"

TEST(TestingControls, OnlyTheMakersOfTheGameSeeThem) {
    Game game("Developer/TestingControls");
    game.Pass(0.1);
    EXPECT_FALSE(game.Sees("TestingControls"));
    Settings::Set("internal_build", "yes");
    Templates::MakeScene("Developer/TestingControls");
    game.Pass(0.1);
    EXPECT_TRUE(game.Sees("TestingControls"));

    // The order counts: each tap must move on to the next colour of the list.
    for (const char* next : {"green", "blue", "purple", "red", "brown"}) {
        game.Tap("NextEnvelopeBtn");
        EXPECT_TRUE(game.Sees(next + std::string("_envelope"))) << next;
    }
}

TEST(TestingControls, TheClockRunsAhead) {
    Game game("Developer/TestingControls");
    SceneObject::Create("GameClock")->Add<GameClock>();
    const Ref<TimeManager> time = SceneObject::Create("TimeManager")->Add<TimeManager>();
    game.Pass(0.1);
    TestingControls& panel = *TestingControls::Instance;
    // The two clocks are read one after the other, so the difference may fall a hair short of a
    // whole minute; adding 0.5 before the cut to int makes 89.99 into 90.
    const auto ahead = [] { return static_cast<int>((GameClock::UtcNow() - Device::UtcNow()).TotalMinutes() + 0.5); };

    panel.Object().SetActive(true);
    game.Tap("AddMinutes");
    Input::Add({.kind = InputEvent::Kind::Text, .text = "90"});
    Input::Add({.kind = InputEvent::Kind::Accept});
    game.Pass(0.1);
    EXPECT_EQ(ahead(), 90);
    EXPECT_EQ(panel.AddMinutesText()->Value(), "90");
    EXPECT_EQ(AnalyticsSDK::Reported("dev_event").back().Properties.analyticsClass, "minutes:90");
    // Text that is no number is refused, and the field goes back to the last good value.
    panel.AddMinutesText()->SetValue("soon");
    panel.OnAddMinutesChanged("soon");
    EXPECT_EQ(panel.AddMinutesText()->Value(), "90");
    panel.OnAddMinutesChanged("-5");
    EXPECT_EQ(time->GetTimeDuration(), 0);
}
