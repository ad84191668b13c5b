#include "game/events/stamps/StampCollectionDownloadManager.h"

#include "game/content/DownloadConfig.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"

using Manager = StampCollectionDownloadManager;

COMPONENT(StampCollectionDownloadManager);

static Shared<StampCollectionEventUserProgress> StoredProgress() {
    const auto record = ServerDataConfig::Data();
    const auto events = record && record->ConstantData ? record->ConstantData->UserEventProgressList : nullptr;
    return events ? events->StampCollection : nullptr;
}

void Manager::OnCreate() {
    if (!Instance) DownloadConfig::Enlist(DownloadConfig::ThemedEvent::StampCollection, *this);
    BaseDownloadManager::OnCreate();
}

// ---- The running season ----

std::string Manager::GetAssetIdentifier() { return StoredProgress() ? StoredProgress()->CollectionName : ""; }

bool Manager::ShouldSkipAsset(const std::string& identifier) {
    return !identifier.empty() && !GetCachedAsset(identifier) && StoredProgress() && StoredProgress()->HasEventTimerEnded();
}

Task<Shared<StampCollectionPack>> Manager::DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress,
                                                                     bool loadIntoMemory) try {
    co_return co_await DownloadAssetAsync(identifier, onProgress, loadIntoMemory, "StampCollectionBundle");
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionDownloadManager.DownloadAndLoadAssetAsync");
    co_return nullptr;
}

Task<Shared<StampCollectionPack>> Manager::DownloadAndLoadBundleAsync(std::string identifier, Progress onProgress,
                                                                      bool loadIntoMemory) try {
    if (identifier.empty()) co_return nullptr;
    const auto& requests = AddressablesRequestManager::Instance;
    if (ShouldSkipAsset(identifier) && !(requests && co_await requests->IsAssetCachedAsync(identifier))) co_return nullptr;
    co_return co_await DownloadAndLoadAssetAsync(identifier, onProgress, loadIntoMemory);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionDownloadManager.DownloadAndLoadBundleAsync");
    co_return nullptr;
}

Task<> Manager::DownloadCurrnetCollectionPackAsync() { co_await DownloadAndLoadBundleAsync(GetAssetIdentifier(), nullptr, true); }

// ---- The next one ----

void Manager::CacheNextCollectionPackAsync() {
    if (!NetworkData::CanReachServer()) return;
    Run(GetAssetIdentifier().empty() ? CacheCollectionPackByLevelAsync() : CacheCollectionPackByEventAsync());
}

Task<> Manager::CacheCollectionPackByEventAsync() try {
    const auto event = EventManager::Instance ? EventManager::Instance->GetStampCollectionEvent() : nullptr;
    const auto next = event ? event->GetNextRunningEventInstance() : nullptr;
    if (!next || next->CollectionName.empty() || (next->Start() - event->Now()).TotalDays() > daysThreshold) co_return;
    co_await DownloadAndLoadAssetAsync(next->CollectionName, nullptr, false);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionDownloadManager.CacheCollectionPackByEventAsync");
}

Task<> Manager::CacheCollectionPackByLevelAsync() try {
    if (!EventManager::Instance) co_return;
    const int unlockLevel = EventManager::Instance->GetEventUnlockLevel(Constants::Event::StampCollection::Id);
    if (unlockLevel < 1 || ServerDataConfig::CurrentLevelIndex() <= unlockLevel - levelThreshold) co_return;
    const std::string name = EventManager::Instance->GetNextStampCollectionEventBundleName();
    if (!name.empty()) co_await DownloadAndLoadAssetAsync(name, nullptr, false);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionDownloadManager.CacheCollectionPackByLevelAsync");
}
