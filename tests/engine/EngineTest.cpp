/*
 * Drives the engine by hand through a Game and checks what components hear and what the clock and
 * the saved data show afterwards. Listener adds a word to the shared string from its callbacks and
 * its coroutine, so the order within a frame can be compared as one text. That string outlives a
 * test, so it has to be cleared before a test reads it.
 */
#include "engine/Engine.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "engine/time/Clock.h"
#include "tests/Game.h"

namespace {

std::string heard;

class Listener : public Component {
private:
    Task<> Wait() {
        while (true) {
            co_await NextFrame();
            heard += "wait ";
            co_await EndOfFrame();
            heard += "end ";
        }
    }
    void OnStart() override { Run(Wait()); }
    void OnFixedStep() override { heard += "step "; }
    void OnFrame() override { heard += "frame "; }
    void OnLateFrame() override { heard += "late "; }
    void OnPause(bool paused) override { heard += paused ? "pause " : "resume "; }
};
COMPONENT(Listener);

}

TEST(Engine, AFrameGoesInOrder) {
    Game game("");
    SceneObject::Create("a")->Add<Listener>();
    game.Pass(1 / 60.0);
    // The pass before this lets OnStart run and the coroutine reach its wait; what they wrote is
    // dropped here.
    heard.clear();
    Engine::Step(0.04);
    EXPECT_EQ(heard, "step step wait frame late end ");
    heard.clear();
    // Two fixed steps were due in 0.04 seconds and none is in 0.002, yet the rest of the frame
    // runs all the same.
    Engine::Step(0.002);
    EXPECT_EQ(heard, "wait frame late end ");
}

TEST(Engine, AnIdleHourPassesInTwoSeconds) {
    Game game("");
    const DateTime before = Device::UtcNow();
    const auto start = std::chrono::steady_clock::now();
    game.Pass(3600);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
    EXPECT_NEAR((Device::UtcNow() - before).TotalSeconds(), 3600, 0.1);
}

TEST(Engine, WhatWasWrittenOutlivesTheGame) {
    Game::Live(
        [](Game& game) {
            Preferences::SetInt("level", 7);
            Files::Write("save", "all of it");
            Device::SetClock(DateTime(2026, 5, 1, 0, 0, 0, DateTime::Kind::Utc));
            game.Pass(60);
            game.BeAway(2);
        },
        "");
    Game::Live(
        [](Game&) {
            EXPECT_EQ(Preferences::GetInt("level"), 7);
            EXPECT_EQ(Files::Read("save"), "all of it");
            EXPECT_EQ(Device::UtcNow().ToText("yyyy-MM-dd HH:mm"), "2026-05-01 02:01");
            // The minute played and the two hours away count here as on the clock, but setting the
            // clock to 2026 doesn't move this counter.
            EXPECT_NEAR(Device::MillisecondsSinceBoot(), (3600 + 60 + 7200) * 1000, 100);
        },
        "");
}

TEST(Engine, ThePlayerPutsTheGameAway) {
    Game game("");
    SceneObject::Create("a")->Add<Listener>();
    heard.clear();
    Engine::Pause(true);
    // Pausing twice is heard once, as only a change of state is passed on.
    Engine::Pause(true);
    Engine::Pause(false);
    EXPECT_EQ(heard, "pause resume ");
}
