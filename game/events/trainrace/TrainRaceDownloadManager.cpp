#include "game/events/trainrace/TrainRaceDownloadManager.h"

#include <fmt/format.h>

#include "game/events/EventManager.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/trainrace/TrainRaceOfflineToastHelper.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(TrainRaceDownloadManager);

namespace Race = Constants::Event::TrainRace;
using Station = TrainRaceDownloadManager::Station;

namespace {

constexpr auto StationCatalogResourcePath = "TrainRace/TrainRaceStationCatalog", StationAddressPrefix = "TrainRaceStationConfig_",
               MetadataPrefix = "TrainRaceStation";
constexpr int StationCount = 3;
constexpr int LevelThreshold = 30;  // before the race unlocks

Shared<TrainRaceStationCatalog> LoadStationCatalog() try {
    static Shared<TrainRaceStationCatalog> catalog;
    if (!catalog)
        catalog = MakeShared<TrainRaceStationCatalog>(
            FromJson<TrainRaceStationCatalog>(FileHandler::ReadFileFromResources(StationCatalogResourcePath)));
    return catalog;
} catch (...) {
    AnalyticsSDK::LogException(
        std::runtime_error(fmt::format("TrainRaceStationCatalog not found at Resources/{}", StationCatalogResourcePath)),
        "TrainRaceDownloadManager.LoadStationCatalog");
    return nullptr;
}

Shared<TrainRaceEventUserProgress> Stored() { return EventManager::StoredProgress(Race::Id).As<TrainRaceEventUserProgress>(); }

bool IsEventOver() { return Stored() && Stored()->IsEventOver(); }

std::optional<int> CurrentStageIndex() {
    const auto progress = Stored();
    if (!progress || !progress->IsEventStarted) return {};
    const int stage = progress->CurrentStageIndex;
    return stage >= 0 && stage < StationCount ? std::optional(stage) : std::nullopt;
}

}

Ref<TrainRaceDownloadManager> TrainRaceDownloadManager::EnsureInstance() {
    if (!Instance) SceneObject::Create("TrainRaceDownloadManager")->Add<TrainRaceDownloadManager>();
    return Instance;
}

// ---- The label ----

Task<bool> TrainRaceDownloadManager::VerifyLabelCachedAsync() try {
    const Ref<AddressablesRequestManager> requests = AddressablesRequestManager::Instance;
    co_return isLabelCached_ = requests && co_await requests->IsAssetCachedAsync(Race::AddressableLabel);
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceDownloadManager.VerifyLabelCachedAsync");
    co_return isLabelCached_ = false;
}

Task<> TrainRaceDownloadManager::DownloadAllStationAssetsAsync(Progress onProgress) {
    const Progress clamped = [onProgress](float progress) {
        if (onProgress) onProgress(std::clamp(progress, 0.0f, 1.0f));
    };
    try {
        co_await DownloadAssetAsync(Race::AddressableLabel, clamped, false, MetadataPrefix);
    } catch (...) {
        AnalyticsSDK::LogException("TrainRaceDownloadManager.DownloadAllStationAssetsAsync");
    }
    co_await VerifyLabelCachedAsync();
}

Task<> TrainRaceDownloadManager::PrepareStationAssetsAsync() {
    const Ref<AddressablesRequestManager> requests = AddressablesRequestManager::Instance;
    if (!requests) co_return;
    const bool isOnline = TrainRaceOfflineToastHelper::IsOnline();
    if (!co_await VerifyLabelCachedAsync() && isOnline) co_await DownloadAllStationAssetsAsync(nullptr);

    const bool loads = TrainRaceEventController::Instance && TrainRaceEventController::IsEventEnabledForUser();
    for (int stage = 0; stage < StationCount; stage++) {
        const AssetReference station = GetStationAssetReference(stage);
        if (!station.RuntimeKeyIsValid() || GetCachedStation(stage)) continue;
        if (co_await requests->IsAssetCachedAsync(station)) co_await DownloadStationAsync(stage, nullptr, loads);
    }
}

// ---- One station ----

AssetReference TrainRaceDownloadManager::GetStationAssetReference(int stageIndex) {
    const auto catalog = LoadStationCatalog();
    if (!catalog) return {};
    const List<AssetReference> stations{catalog->station1Config, catalog->station2Config, catalog->station3Config};
    if (stations.Has(stageIndex) && !stations[stageIndex].AssetGUID.empty()) return stations[stageIndex];
    const auto message =
        fmt::format("Stage index outside the 0..2 Train Race range, or unwired in the catalog (stageIndex {})", stageIndex);
    AnalyticsSDK::LogException(std::out_of_range(message), "TrainRaceDownloadManager.GetStationAssetReference");
    return {};
}

Station TrainRaceDownloadManager::GetCachedStation(int stageIndex) {
    return GetCachedAsset(GetStationAssetReference(stageIndex).AssetGUID);
}

Task<Station> TrainRaceDownloadManager::DownloadStationAsync(int stageIndex, Progress onProgress, bool loadIntoMemory) try {
    const AssetReference station = GetStationAssetReference(stageIndex);
    if (!station.RuntimeKeyIsValid()) throw std::invalid_argument("AssetReference is null or has an invalid runtime key");
    co_return co_await DownloadAndLoadAssetAsync(station.AssetGUID, std::move(onProgress), loadIntoMemory);
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceDownloadManager.DownloadStationAsync(AssetReference)");
    co_return nullptr;
}

Task<> TrainRaceDownloadManager::CacheStationAssetsAsync() {
    if (!TrainRaceOfflineToastHelper::IsOnline() || IsEventOver()) co_return;
    if (const std::optional<int> stage = CurrentStageIndex())
        co_await DownloadStationAsync(*stage, nullptr, false);
    else
        co_await CacheStationByLevelAsync();
}

Task<> TrainRaceDownloadManager::CacheStationByLevelAsync() {
    const int unlockLevel = EventManager::Instance ? EventManager::Instance->GetEventUnlockLevel(Race::Id) : 0;
    if (unlockLevel > 0 && ServerDataConfig::CurrentLevelIndex() > unlockLevel - LevelThreshold)
        co_await DownloadStationAsync(0, nullptr, false);
}

std::string TrainRaceDownloadManager::GetAssetIdentifier() {
    const std::optional<int> stage = CurrentStageIndex();
    return stage ? StationAddressPrefix + std::to_string(*stage + 1) : "";
}

Task<Station> TrainRaceDownloadManager::DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress,
                                                                  bool loadIntoMemory) {
    if (identifier.empty() || ShouldSkipAsset(identifier)) co_return nullptr;
    co_return co_await DownloadAssetAsync(identifier, std::move(onProgress), loadIntoMemory, MetadataPrefix);
}

bool TrainRaceDownloadManager::ShouldSkipAsset(const std::string& identifier) {
    return !identifier.empty() && !GetCachedAsset(identifier) && IsEventOver();
}
