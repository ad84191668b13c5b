/*
 * Gives back what the controller holds: loaded packs, catalogs, and a puzzle's files on the
 * device. Packs are released by their pin, so ReleaseAllAssets leaves the pinned one to
 * TrackLoadedHandle. ClearPuzzleCache deletes the catalog folder first and then the version's
 * downloaded bundles.
 */
#include "game/content/VersionedAddressablesController.h"

#include <fmt/format.h>

#include "engine/content/Addressables.h"
#include "engine/data/Files.h"
#include "game/content/DownloadReports.h"
#include "game/content/RemoteAddressablesLayer.h"

void VersionedAddressablesController::ReleaseTracked(bool pinned) {
    for (TrackedHandle& tracked : loadedHandles_)
        if (tracked.PinOnLoad == pinned) tracked.Handle.Release();
    loadedHandles_.RemoveWhere([pinned](const TrackedHandle& tracked) { return tracked.PinOnLoad == pinned; });
}

void VersionedAddressablesController::ReleaseAllAssets() { ReleaseTracked(false); }

void VersionedAddressablesController::ClearCache() {
    // The map is emptied before the releases, so a later GetOrLoadCatalogAsync finds no released
    // handle and loads the catalog anew.
    for (auto& [key, catalog] : std::exchange(catalogCache_, {})) catalog.Release();
    cachedVersions_.clear();
}

Task<> VersionedAddressablesController::ClearPuzzleCache(std::string name, std::string version) try {
    static constexpr auto tag = "VersionedAddressablesController.ClearPuzzleCache";
    try {
        // An empty version names the puzzle's folder with all its versions. A name that
        // CatalogFolder rejects throws invalid_argument, which passes the handler below and ends
        // the whole clearing in the outer one.
        if (Files::DeleteFolder(CatalogFolder(name, version)) && version.empty())
            DownloadReports::DevEvent(
                {.kingdom = tag, .phylum = "success - deleted version folder", .analyticsClass = name, .order = version});
    } catch (const FileError&) {
        // A catalog that stays does no harm.
    }
    if (!version.empty()) co_await ClearPuzzleDependencyCacheAsync(name, version);
} catch (...) {
    AnalyticsSDK::LogException("VersionedAddressablesController.ClearPuzzleCache", name);
}

Task<> VersionedAddressablesController::ClearPuzzleDependencyCacheAsync(std::string name, std::string version) try {
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    const std::string key = GetCacheKey(name, version);
    // Without a loaded catalog that lists the key there is nothing to clear by; this ends in a
    // report, not an exception.
    if (!Addressables::HasKey(key))
        Report("ClearPuzzleDependencyCacheAsync", "AssetNotFound", name, version);
    else if (!Addressables::ClearDependencyCache(key))
        Report("ClearPuzzleDependencyCacheAsync", "Failed", name,
               fmt::format("{}|Failed to clear dependency cache for {}. Status: Failed, Cleared: False, Error: It is in use",
                           version, key));
} catch (...) {
    AnalyticsSDK::LogException("VersionedAddressablesController.ClearPuzzleDependencyCacheAsync", name, version);
}
