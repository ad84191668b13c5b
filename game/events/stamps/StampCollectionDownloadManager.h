#pragma once

#include "game/content/BaseDownloadManager.h"
#include "game/events/stamps/StampCollectionPack.h"

// Brings the album of the running season, and that of the next one ahead of time. Nothing in it throws.
class StampCollectionDownloadManager : public BaseDownloadManager<StampCollectionPack, StampCollectionDownloadManager> {
public:
    std::string ManagerName() const override { return "StampCollectionDownloadManager"; }
    std::string GetAssetIdentifier() override;
    bool ShouldSkipAsset(const std::string& identifier) override;  // nothing new is fetched for a season that is over
    Task<Shared<StampCollectionPack>> DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress,
                                                                bool loadIntoMemory) override;

    // The same, unless it would have to be downloaded and is to be skipped.
    Task<Shared<StampCollectionPack>> DownloadAndLoadBundleAsync(std::string identifier, Progress onProgress,
                                                                 bool loadIntoMemory);
    Task<> DownloadCurrnetCollectionPackAsync();

    void CacheNextCollectionPackAsync();

private:
    void OnCreate() override;
    Task<> CacheCollectionPackByEventAsync();
    Task<> CacheCollectionPackByLevelAsync();

    Setting<int> daysThreshold{"daysThreshold", 30};    // before a season begins
    Setting<int> levelThreshold{"levelThreshold", 30};  // before a newcomer reaches the event
};
