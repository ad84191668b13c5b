#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <filesystem>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Stage.h"
#include "engine/time/Running.h"
#include "engine/time/Wait.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/foundation/Settings.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/startup/SplashScreen.h"

namespace {

void Complete(Task<> task) {
    for (const Running running = Start(std::move(task)); running;) Engine::Step();
}

// All that the splash screen does for the experiments. "Time" is how long the player waits. "CPU" is what all those frames
// together pay of it, since network, cipher and files are other threads' work: it has to stay well below one frame's 16 ms.
void ConfigureExperiments(benchmark::State& state, bool isOnline, bool hasCopies) {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench-experiments";
    Screen::OpenHidden();
    Engine::StartHeadless(folder);
    {
        Server server(folder + "/server", Device::UtcNow);
        Settings::Set("game_server", fmt::format("http://127.0.0.1:{}", server.Start()));
        Templates::MakeScene("Startup/Persistent");
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        SplashScreen::GetExperimentDataFromFile(Constants::ABTestVariables::slugs);
        Launch::Current = {.IsUnderWay = true};
        NetworkData::SetIsOnline(true);
        ExperimentHelper::Init();
        ABTestHelper::Reset();
        Complete(AsTask(ABTestHelper::Initialize()));
        Complete(ExperimentHelper::Configure(false));

        NetworkData::SetIsOnline(isOnline);
        for (auto _ : state) {
            state.PauseTiming();
            if (!hasCopies) Files::DeleteFolder(Constants::ABTestVariables::FolderName);
            state.ResumeTiming();
            Complete(ExperimentHelper::Configure(false));
        }
        Stage::ClearAll();
        Routine::StopAll();
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK_CAPTURE(ConfigureExperiments, WithoutCopies, true, false)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(ConfigureExperiments, Online, true, true)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(ConfigureExperiments, Offline, false, true)->Unit(benchmark::kMillisecond)->Iterations(20);

}
