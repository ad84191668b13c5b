/*
 * Loads a puzzle's theme pack by name and version, and tells how much of it is still to be
 * downloaded. LoadPuzzleByVersionAsync and LoadPuzzleByVersion share LoadPuzzle, which gets an
 * Attempt from TryLoadFromVersionCatalog: a pack, or the reason why there is none.
 * LoadPuzzleHandleByVersion takes a looser path that returns the handle itself. Both paths see to
 * the version's catalog before they ask Addressables for the key, and track a pack that has loaded
 * so that the controller can release it later.
 */
#include "game/content/VersionedAddressablesController.h"

#include <fmt/format.h>

#include "engine/content/Addressables.h"
#include "engine/data/Problem.h"
#include "game/content/DownloadReports.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"

using namespace DownloadReports;
using Pack = VersionedAddressablesController::Pack;
using PackHandle = LoadHandleOf<PuzzleThemePack>;

// It is sent with priority when the pack is there.
static void LogSuccess(const std::string& operation, const std::string& name, const std::string& version, int64_t start,
                       bool isThere) {
    DevEvent({.kingdom = "VersionedAddressablesController." + operation,
              .phylum = Constants::AnalyticsConstants::SUCCESS,
              .analyticsClass = name,
              .order = version,
              .family = std::to_string(Now() - start)},
             isThere);
}

// ---- The pack ----

Task<Pack> VersionedAddressablesController::LoadPuzzleByVersionAsync(std::string name, std::string version, bool pinOnLoad) {
    return LoadPuzzle(name, version, pinOnLoad, "LoadPuzzleByVersionAsync", name + " v" + version, nullptr);
}

// LoadPuzzle has already told a success through onSuccess, so only a failure is passed on here. An
// exception thrown by onSuccess itself arrives too, as it is called inside LoadPuzzle's try.
static Task<> TellFailure(Task<Pack> load, std::function<void(std::exception_ptr)> onError) try {
    co_await std::move(load);
} catch (...) {
    if (onError) onError(std::current_exception());
}

void VersionedAddressablesController::LoadPuzzleByVersion(std::string name, std::string version,
                                                          std::function<void(Pack)> onSuccess,
                                                          std::function<void(std::exception_ptr)> onError, bool pinOnLoad) {
    Run(TellFailure(LoadPuzzle(name, version, pinOnLoad, "LoadPuzzleByVersion", name + " " + version, std::move(onSuccess)),
                    std::move(onError)));
}

Task<Pack> VersionedAddressablesController::LoadPuzzle(std::string name, std::string version, bool pinOnLoad,
                                                       std::string operation, std::string called,
                                                       std::function<void(Pack)> onSuccess) try {
    const int64_t start = Now();
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    const Attempt attempt = co_await TryLoadFromVersionCatalog(name, version, pinOnLoad);
    LogSuccess(operation, name, version, start, bool(attempt.Loaded));
    if (!attempt.Loaded)
        throw std::runtime_error(fmt::format("Failed to load {} - all methods failed. Reasons: {}", called, attempt.Reason));
    if (onSuccess) onSuccess(attempt.Loaded);
    co_return attempt.Loaded;
} catch (...) {
    // Offline this sends no report, but the caller still gets the exception.
    ReportIfOnline(operation, "Failed", name, version + "|" + MessageOf());
    throw;
}

Task<VersionedAddressablesController::Attempt> VersionedAddressablesController::TryLoadFromVersionCatalog(std::string name,
                                                                                                          std::string version,
                                                                                                          bool pinOnLoad) {
    // Makes an unsuccessful Attempt: the detail goes into the report, while the reason travels
    // back and becomes part of the exception in LoadPuzzle.
    const auto failed = [&](const char* kind, const std::string& detail, std::string reason) {
        ReportIfOnline("TryLoadFromVersionCatalog", kind, name, version + "|" + detail);
        return Attempt{nullptr, std::move(reason)};
    };
    // Looks among all loaded catalogs, so a key that is already known skips the catalog load. The
    // answer is kept because it also words the failure message below.
    const bool wasRegistered = IsCatalogAssetsLoaded(name, version);
    if (!wasRegistered && !(co_await GetOrLoadCatalogAsync(name, version)).IsValid()) {
        const std::string error = "There is no catalog of this version";
        co_return failed("Exception", error, "Version catalog load failed (expected for missing catalogs): " + error);
    }

    const std::string key = GetCacheKey(name, version);
    const int seconds = Constants::API::TIMEOUT_IN_SECONDS;
    const PackHandle pack = Addressables::LoadAsset<PuzzleThemePack>(key);
    // The download goes on after the time-out, for the next attempt.
    if (!co_await Within(seconds, pack.Done()))
        co_return failed("AssetLoadTimeout", fmt::format("{}|{}s", key, seconds),
                         fmt::format("Asset '{}' load timed out after {}s", key, seconds));
    if (!pack.HasSucceeded()) {
        // The catalog itself may be the cause, so its file is deleted and a later load from that
        // file has to download it again. A time-out above leaves the file alone.
        DistrustCatalog(name, version);
        co_return failed("AssetLoadFailed", key + "|" + pack.Error(),
                         (wasRegistered ? "Asset '" + key + "' load failed: " : "Failed to load " + key + ": ") + pack.Error());
    }
    TrackLoadedHandle(pack, pinOnLoad);
    co_return Attempt{pack.Result()};
}

void VersionedAddressablesController::TrackLoadedHandle(LoadHandle handle, bool pinOnLoad) {
    // Keeps at most one pinned handle: the earlier one goes first. The other way round,
    // ReleaseTracked would release the new one as well.
    if (pinOnLoad) ReleaseTracked(true);
    loadedHandles_.Add({std::move(handle), pinOnLoad});
}

// ---- Its handle ----

Task<PackHandle> VersionedAddressablesController::LoadPuzzleHandleByVersion(std::string name, std::string version) try {
    const int64_t start = Now();
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    const PackHandle pack = co_await TryLoadHandleFromVersionCatalog(name, version);
    if (!pack.IsValid()) throw std::runtime_error(fmt::format("Failed to load puzzle handle {} {} - ", name, version));
    // Tracked as unpinned, so ReleaseAllAssets also releases the handle that the caller was given.
    TrackLoadedHandle(pack, false);
    LogSuccess("LoadPuzzleHandleByVersion", name, version, start, true);
    co_return pack;
} catch (...) {
    if (IsDeviceOnline()) AnalyticsSDK::LogException("VersionedAddressablesController.LoadPuzzleHandleByVersion", name, version);
    throw;
}

// Here and below it goes on without the version's own catalog: another one may know the key.
Task<PackHandle> VersionedAddressablesController::TryLoadHandleFromVersionCatalog(std::string name, std::string version) {
    co_await GetOrLoadCatalogAsync(name, version);
    const PackHandle pack = Addressables::LoadAsset<PuzzleThemePack>(GetCacheKey(name, version));
    // Waits as long as the load takes; the time limit exists only in TryLoadFromVersionCatalog.
    co_await pack.Done();
    if (pack.HasSucceeded()) co_return pack;
    DistrustCatalog(name, version);
    co_return PackHandle();
}

// ---- On the device ----

Task<bool> VersionedAddressablesController::IsVersionCachedAsync(std::string name, std::string version) {
    const std::string key = GetCacheKey(name, version);
    // Only versions found complete are remembered. The others are measured again at each call,
    // since a download may have finished meanwhile.
    if (cachedVersions_.contains(key)) co_return true;
    const int64_t start = Now();
    co_await GetOrLoadCatalogAsync(name, version);
    const std::optional<int64_t> size = Addressables::DownloadSize(key);
    // An unknown key gives an empty optional, which doesn't equal 0: it is neither remembered nor
    // logged, and the answer is false.
    if (size == 0) cachedVersions_.insert(key);
    if (size) LogSuccess("IsVersionCachedAsync", name, version, start, size == 0);
    co_return size == 0;
}

Task<int64_t> VersionedAddressablesController::GetAssetDownloadSize(std::string name, std::string version) {
    co_await GetOrLoadCatalogAsync(name, version);
    // An unknown key gives 0 as well, so 0 alone doesn't prove that the pack is on the device;
    // IsVersionCachedAsync answers false for such a key.
    co_return Addressables::DownloadSize(GetCacheKey(name, version)).value_or(0);
}
