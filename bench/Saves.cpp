#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/time/Running.h"
#include "game/foundation/FileHandler.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerDataSyncPush.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/sync/MergePatchGenerator.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"

using namespace Dozarodev::Sync;

// A long player's record of about 100 KB: nested sections, lists of events and tasks, one large map.
static Json LongRecord() {
    Json record = Json::Object({{"ConstantData", Json::Object({{"CurrentLevelIndex", 2350}, {"TotolCoins", 125000}})}});
    for (int section = 0; section < 52; ++section) {
        Json content = Json::Object();
        for (int i = 0; i < 25; ++i) {
            content.Set(
                "Member" + std::to_string(i),
                Json::Object(
                    {{"Id", "event_" + std::to_string(section * i)}, {"Count", i}, {"Rate", 0.5}, {"IsOpen", i % 2 == 0}}));
        }
        record.Set("Section" + std::to_string(section), std::move(content));
    }
    Json wins = Json::Object();
    for (int day = 0; day < 1000; ++day) wins.Set("2026-" + std::to_string(day), day % 17);
    record.Set("DailyWins", std::move(wins));
    return record;
}

// What a won level changes. It has to stay below a millisecond: every save pays it on the main thread.
static void PatchOfALongRecord(benchmark::State& state) {
    Json before = LongRecord();
    Json now = before;
    now.Find("ConstantData")->Set("CurrentLevelIndex", 2351);
    now.Find("ConstantData")->Set("TotolCoins", 126500);
    now.Find("Section17")->Find("Member3")->Set("Count", 99);
    now.Find("DailyWins")->Set("2026-999", 18);
    for (auto _ : state) benchmark::DoNotOptimize(MergePatchGenerator::Generate(before, now));
    state.counters["bytes"] = double(now.Text().size());
}
BENCHMARK(PatchOfALongRecord)->Unit(benchmark::kMicrosecond);

namespace {

struct InstantServer : ISyncHttpClient {
    int Version = 0;
    Task<SyncHttpResponse> PostJsonAsync(std::string, std::string, int, std::string) override {
        co_return SyncHttpResponse{200, "{\"version\":" + std::to_string(++Version) + "}"};
    }
};

struct Somebody : ISyncEnvironment {
    std::string UserId() const override { return "somebody"; }
    std::string SaveUrl() const override { return "save"; }
    std::string AuthToken() const override { return ""; }
};

Task<> Push(ServerDataSyncLayer* layer, Shared<ServerDataConfig::ServerData> record) {
    co_await ServerDataSyncPush::PushAsync(layer, record, 10);
}

}

// A save, as the game makes it: JSON, cipher and file on the device, and then what the server lacks. It has to stay below three
// milliseconds: most of what a player does ends with one.
static void SaveOfALongPlayer(benchmark::State& state, bool isOnline) {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench";
    Files::SetFolder(folder);
    ServerDataSyncLayer layer(std::make_unique<InstantServer>(), std::make_unique<Somebody>(), nullptr);
    auto record = SavedRecord::New();
    for (int i = 0; i < 600; ++i) record->ConstantData->BoosterData.Add(MakeShared<ServerDataConfig::PowersData>());
    for (int i = 0; i < 700; ++i) record->Area->AreaProgressData->TaskData.Add({.TaskNo = i});
    for (auto _ : state) {
        ++record->ConstantData->TotolCoins;
        FileHandler::SaveToJSON(*record, "ServerData", "ServerData");
        if (isOnline) Start(Push(&layer, record));
    }
    state.counters["bytes"] = double(ToJson(*record).size());
    std::filesystem::remove_all(folder);
}
BENCHMARK_CAPTURE(SaveOfALongPlayer, Offline, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(SaveOfALongPlayer, Online, true)->Unit(benchmark::kMicrosecond);
