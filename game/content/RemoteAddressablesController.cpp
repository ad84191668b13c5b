/*
 * Loads assets through RemoteAddressablesLayer and keeps their handles until they are released.
 * Load does the shared work; LoadAndTell turns its failure into a callback, while LoadAndReport
 * logs it and throws it on. Cache takes a path of its own, because its handles go to a list that
 * no release here touches. OnStart begins the initialisation without waiting for it, and a load
 * that comes before it has ended fails, since the layer then throws.
 */
#include "game/content/RemoteAddressablesController.h"

#include "game/content/DownloadReports.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsWords.h"

COMPONENT(RemoteAddressablesController);

using namespace DownloadReports;

void RemoteAddressablesController::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

static Task<> TryToInitialize() try { co_await RemoteAddressablesLayer::InitializeAsync(); } catch (...) {
    // Whoever needs the layer tries again.
}

void RemoteAddressablesController::OnStart() { Run(TryToInitialize()); }

// Remembers only positive answers: an address that still has to be downloaded is asked about again
// at the next call, as a load may have fetched it meanwhile.
bool RemoteAddressablesController::IsAssetCached(const std::string& address) {
    if (!isAssetCached_.contains(address) && RemoteAddressablesLayer::IsAssetCached(address)) isAssetCached_.insert(address);
    return isAssetCached_.contains(address);
}

// ---- Loads ----

static void LogSuccess(const std::string& operation, const std::string& address, int64_t start, bool wasCached) {
    DevEvent({.kingdom = "PuzzleThemePackLoader." + operation,
              .phylum = Constants::AnalyticsConstants::SUCCESS,
              .analyticsClass = address,
              .order = std::to_string(Now() - start)},
             wasCached);
}

Task<LoadHandle> RemoteAddressablesController::Load(std::string address, AssetType type, const char* operation,
                                                    std::function<void(LoadHandle)> deliver) {
    // Asked before the load, since afterwards the asset could be on the device in either case and
    // the report would lose the difference.
    const bool wasCached = IsAssetCached(address);
    const int64_t start = Now();
    const LoadHandle handle = co_await RemoteAddressablesLayer::LoadAssetAsync(address, type);
    // Kept before deliver runs, so that a callback that throws leaves the handle where
    // ReleaseAllAssets finds it.
    loadedHandles_.Add(handle);
    if (deliver) deliver(handle);
    LogSuccess(operation, address, start, wasCached);
    co_return handle;
}

Task<> RemoteAddressablesController::LoadAndTell(std::string address, AssetType type, std::function<void(LoadHandle)> deliver,
                                                 OnError onError) try {
    co_await Load(address, type, "LoadAssetAsync", deliver);
} catch (...) {
    if (onError) onError(std::current_exception());
}

Task<LoadHandle> RemoteAddressablesController::LoadAndReport(std::string address, AssetType type) try {
    co_return co_await Load(address, type, "LoadAssetHandleAsync", nullptr);
} catch (...) {
    AnalyticsSDK::LogException("LoadAssetHandleAsync");
    throw;
}

Task<> RemoteAddressablesController::Cache(std::string address, AssetType type) try {
    // For an asset already on the device nothing is loaded, so no handle is held either.
    if (address.empty() || IsAssetCached(address)) co_return;
    const int64_t start = Now();
    const LoadHandle handle = co_await RemoteAddressablesLayer::LoadAssetAsync(address, type);
    cachedHandles_.Add(handle);
    LogSuccess("CacheAssetHandleAsync", address, start, false);
} catch (...) {
    AnalyticsSDK::LogException("CacheAssetHandleAsync");
}

// ---- Letting go ----

void RemoteAddressablesController::ReleaseAsset(LoadHandle handle) {
    if (!handle.IsValid()) return;
    handle.Release();
    loadedHandles_.Remove(handle);
}

void RemoteAddressablesController::ReleaseAllAssets() {
    for (LoadHandle& handle : std::exchange(loadedHandles_, {})) handle.Release();
}
