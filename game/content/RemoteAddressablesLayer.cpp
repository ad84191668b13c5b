/*
 * Sets up Addressables once, loads the configured catalogs, then loads or downloads by key.
 * InitializeAsync has to finish before sizes, downloads and assets may be asked for: Require
 * throws otherwise. LoadCatalogAsync and IsAssetCached make no such check.
 */
#include "game/content/RemoteAddressablesLayer.h"

#include "engine/content/Addressables.h"
#include "engine/data/Names.h"
#include "engine/net/Http.h"
#include "game/content/AddressablesAwaiter.h"
#include "game/content/RemoteAddressablesConstants.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Launch.h"

namespace RemoteAddressablesLayer {

static bool initialized = false;

static void AddHeaders(HttpRequest& request) {
    for (const auto& [name, value] : RemoteAddressablesConstants::Headers())
        if (!name.empty() && !value.empty()) request.Headers.emplace_back(name, value);
}

Task<> InitializeAsync() {
    if (initialized) co_return;
    // The hook is set before the catalogs are requested, so that those requests can carry the
    // headers too.
    Addressables::SetRequestHook(AddHeaders);
    Addressables::Initialize();
    std::vector<Task<>> loads;
    for (const std::string& url : RemoteAddressablesConstants::CatalogUrls())
        if (!Trimmed(url).empty()) loads.push_back(LoadCatalogAsync(std::string(Trimmed(url))));
    co_await All(std::move(loads));
    // Set only after the catalog loads have ended, so an exception on the way leaves it false and
    // the next call starts over.
    initialized = true;
}

bool IsInitialized() { return initialized; }

// After the device is cleared, the next InitializeAsync loads the catalogs again.
ENLIST(Launch::OnDeviceCleared, [] { initialized = false; });

Task<> LoadCatalogAsync(std::string url) {
    return Addressables::LoadCatalog(std::move(url), Addressables::Keep::ForTheRun).Done();
}

// An unknown key has no size, and an empty optional doesn't equal 0, so it counts as not cached.
bool IsAssetCached(const std::string& address) { return Addressables::DownloadSize(address) == 0; }

static void Require(const std::string& key, const std::string& name) {
    if (!initialized) throw std::logic_error("RemoteAddressablesLayer not initialized. Call InitializeAsync() first.");
    if (key.empty()) throw std::invalid_argument(name + " is missing");
}

int64_t GetDownloadSize(const std::string& keyOrLabel) {
    Require(keyOrLabel, "keyOrLabel");
    const std::optional<int64_t> size = Addressables::DownloadSize(keyOrLabel);
    if (!size) throw std::runtime_error("No catalog has the key " + keyOrLabel);
    return *size;
}

Task<> DownloadDependenciesAsync(std::string keyOrLabel, LoadHandle::Progress progress) {
    Require(keyOrLabel, "keyOrLabel");
    const LoadHandle download = Addressables::DownloadDependencies(keyOrLabel);
    co_await AddressablesAwaiter::Follow(download, progress);
    // The outcome is checked first, so the closing progress of 1 is sent only after a success.
    if (!download.HasSucceeded())
        throw std::runtime_error("DownloadDependencies failed for " + keyOrLabel + ": " + download.Error());
    if (progress) progress(1);
}

Task<LoadHandle> LoadAssetAsync(std::string address, AssetType type) {
    Require(address, "address");
    const LoadHandle handle = Addressables::LoadAsset(address, type);
    co_await AddressablesAwaiter::AsTask(handle);
    co_return handle;
}

}
