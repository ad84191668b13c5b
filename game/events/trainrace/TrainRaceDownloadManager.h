#pragma once

#include <optional>

#include "game/content/BaseDownloadManager.h"
#include "game/events/trainrace/TrainRaceStationConfig.h"

// Brings the train race's screens and stations, which share one label, and keeps the stations that were loaded for the whole run.
// None of this throws; what fails is reported and gives nothing.
class TrainRaceDownloadManager : public BaseDownloadManager<TrainRaceStationConfig, TrainRaceDownloadManager> {
public:
    using Station = Shared<TrainRaceStationConfig>;
    static Ref<TrainRaceDownloadManager> EnsureInstance();

    // ---- The label ----

    Task<> PrepareStationAssetsAsync();  // on every home screen: downloads what is missing, and loads it for who can race
    Task<> DownloadAllStationAssetsAsync(Progress onProgress);
    bool AreAllStationAssetsLoaded() const { return isLabelCached_; }  // on the device, when that was last asked

    // ---- One station ----

    static AssetReference GetStationAssetReference(int stageIndex);
    Station GetCachedStation(int stageIndex);  // never downloads
    Task<Station> DownloadStationAsync(int stageIndex, Progress onProgress = nullptr, bool loadIntoMemory = true);

    // Only onto the device: the station that is raced, or else the first, once the player nears the race's level.
    Task<> CacheStationAssetsAsync();
    Task<> CacheStationByLevelAsync();

    std::string ManagerName() const override { return "TrainRaceDownloadManager"; }
    std::string GetAssetIdentifier() override;
    Task<Station> DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress, bool loadIntoMemory) override;
    bool ShouldSkipAsset(const std::string& identifier) override;  // nothing new is fetched for a race that is over

private:
    Task<bool> VerifyLabelCachedAsync();

    bool isLabelCached_ = false;
};
