#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.Extras.h"

namespace {

constexpr int EventsBetweenDrains = 50;  // a busy two seconds

struct Reporting {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench";

    Reporting() {
        Files::SetFolder(folder);
        AnalyticsSDK::Init();
    }
    ~Reporting() { std::filesystem::remove_all(folder); }
};

void LogOne() {
    AnalyticsSDK::LogActivityEvent("level_action", {.kingdom = "game",
                                                    .phylum = "card_match",
                                                    .analyticsClass = "hearts_12_on_spades_11",
                                                    .order = "streak",
                                                    .family = "regular_level",
                                                    .value = 17,
                                                    .value2 = 0.5f,
                                                    .value3 = "button_click"});
}

}

// What an event costs the frame. It has to stay below five microseconds: some moves log several.
static void LogEvent(benchmark::State& state) {
    const Reporting reporting;
    while (state.KeepRunningBatch(EventsBetweenDrains)) {
        for (int i = 0; i < EventsBetweenDrains; ++i) LogOne();
        state.PauseTiming();
        AnalyticsSDK::WriteEventsNow();
        state.ResumeTiming();
    }
}
BENCHMARK(LogEvent)->Unit(benchmark::kMicrosecond)->Iterations(20'000);

// What the frame pays every two seconds for bringing those to the disk: it hands them to another thread and goes on.
static void DrainEvents(benchmark::State& state) {
    const Reporting reporting;
    for (auto _ : state) {
        state.PauseTiming();
        Workers::Finish();
        for (int i = 0; i < EventsBetweenDrains; ++i) LogOne();
        state.ResumeTiming();
        AnalyticsSDK::FlushEventsToFile();
        Workers::RunQueued();
    }
    Workers::Finish();
}
BENCHMARK(DrainEvents)->Unit(benchmark::kMicrosecond)->Iterations(400);
