#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/teasers/EventTeaser.h"
#include "game/developer/Words.h"
#include "game/rewards/TimedPeriod.h"
#include "tools/levels/workshop/RealGame.h"

namespace {

bool isQueueHeld = false;
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return isQueueHeld; });

void Pass(double seconds) {
    for (int frames = 0; frames < seconds * 60; ++frames) Engine::Step();
}

// A player far on, with nothing open
void ComeHome() {
    isQueueHeld = true;
    Words::BringPlayerTo(127);
    DownloadConfig::Instance->DownloadCurrentArea();
    Pass(1);
    Templates::MakeScene("Scenes/Dashboard");
    Pass(3);
    isQueueHeld = false;
}

// "shown" is the share of frames that differ from the one before: only those reach the graphics card.
void MeasureFrames(benchmark::State& state) {
    DrawList lists[2];
    size_t frames = 0, shown = 0;
    for (auto _ : state) {
        Engine::Step();
        Engine::Draw(lists[++frames % 2], Screen::GetView());
        shown += !(lists[0] == lists[1]);
    }
    state.counters["corners"] = static_cast<double>(lists[0].Corners().size());
    state.counters["shown"] = static_cast<double>(shown) / static_cast<double>(frames);
}

// Every place is taken, and timers run on the level button. A frame is to cost 0.3 ms of processor time at most.
void FrameOfTheFullestHome(benchmark::State& state) {
    RealGame game;
    ComeHome();
    SceneObject& home = DashboardUI::Instance->Object();
    for (const Ref<EventTeaser>& teaser : home.GetAllBelow<EventTeaser>()) {
        teaser->ShowPlace(true);
        teaser->Object().SetActive(true);
    }
    for (int i = 0; i < 6; ++i)
        Templates::Make("kit/HomeIcon", home.Find("Hud/Headers/RightIcons"))->Find("Face/Badge")->SetActive(true);
    TimedPeriod::DoubleRewards.Grant(36000);
    Pass(2);
    MeasureFrames(state);
}
BENCHMARK(FrameOfTheFullestHome)->Unit(benchmark::kMicrosecond)->Iterations(3600);

// Without the castle's life nothing moves but the seconds of the timers.
void FrameOfAnIdleHome(benchmark::State& state) {
    RealGame game;
    ComeHome();
    DashboardUI::Instance->Object().Find("Camera")->SetActive(false);
    MeasureFrames(state);
}
BENCHMARK(FrameOfAnIdleHome)->Unit(benchmark::kMicrosecond)->Iterations(3600);

}
