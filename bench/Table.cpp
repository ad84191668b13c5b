/*
 * Times the frames in which a level is dealt, one step and one draw each, in a headless engine.
 * When a deal has reached play, the scene is made again with the timing paused, so the loop can
 * run for as many frames as it likes. Beside the mean it reports the longest single frame.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Stage.h"
#include "game/board/BoardManager.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

namespace {

// Counts the time this thread spends on the processor, so sleeping or waiting for other threads
// adds nothing. 2 seconds and 500,000 nanoseconds give 2,000,500.
double ProcessorMicroseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e6 + static_cast<double>(time.tv_nsec) / 1e3;
}

// Level 60: 45 cards fly to the table and 23 to the talon. One frame of it is to cost a millisecond at most.
void FrameOfADeal(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench-table";
    Screen::OpenHidden();
    Engine::StartHeadless(folder);
    Templates::MakeScene("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = 60;

    DrawList list;
    double longest = 0;
    int deals = 0;
    for (auto _ : state) {
        if (!GameManager::Instance || GameManager::Instance->Current_Game_State == Game_States::PLAY) {
            state.PauseTiming();
            // If the loop ends within the first deal, the figure still holds that deal's frames.
            if (++deals == 2) longest = 0;  // the first one reads its pictures
            // The steps until the board has its cards are left out of the time as well.
            Templates::MakeScene("Scenes/ZovOrazi");
            while (BoardManager::Instance->Map_Cards.empty()) Engine::Step();
            state.ResumeTiming();
        }
        const double start = ProcessorMicroseconds();
        Engine::Step();
        Engine::Draw(list, Screen::GetView());
        longest = std::max(longest, ProcessorMicroseconds() - start);
    }
    state.counters["longest"] = longest;
    Stage::ClearAll();
    std::filesystem::remove_all(folder);
}
BENCHMARK(FrameOfADeal)->Unit(benchmark::kMicrosecond);

}
