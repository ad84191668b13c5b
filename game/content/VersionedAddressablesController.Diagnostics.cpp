/*
 * Writes the state of bundles and catalogs to the log, and lists a puzzle's version numbers.
 * TestCatalogLoading takes the path of a real load, GetOrLoadCatalogAsync, between two looks at
 * whether the key is known. DebugVersionCatalog goes round that path and loads straight from the
 * server's URL.
 */
#include "game/content/VersionedAddressablesController.h"

#include <fmt/ranges.h>

#include <charconv>

#include "engine/content/Addressables.h"
#include "engine/content/Bundle.h"
#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "game/content/RemoteAddressablesLayer.h"

void VersionedAddressablesController::DebugAddressablesCache() try {
    const std::string folder = Files::FullPath(Bundle::CacheFolder);
    Log::Info("Bundles are kept in {}, which {}", folder, Files::FolderExists(folder) ? "exists" : "doesn't exist");
    for (const std::string& file : Content::AllBelow(folder, "")) Log::Info("  {}", file);
    const auto catalogs = Addressables::Locators();
    Log::Info("{} catalogs are loaded", catalogs.size());
    // The count is clamped because stepping past the end of keys is undefined: with 3 keys, min(5,
    // 3) prints 3.
    for (const auto& [id, keys] : catalogs)
        Log::Info("  {}: {} keys, first {}", id, keys.size(),
                  fmt::join(keys.begin(), keys.begin() + std::min<size_t>(5, keys.size()), ", "));
} catch (...) {
    Log::Warn("The cache can't be listed: {}", MessageOf());
}

Task<> VersionedAddressablesController::DebugVersionCatalog(std::string name, std::string version) {
    const std::string url = CatalogUrl(name, version);
    // Ignores a copy on the device, and catalogCache_ doesn't learn of this handle, so ClearCache
    // won't release it.
    const LoadHandle catalog = Addressables::LoadCatalog(url, Addressables::Keep::ForTheRun);
    co_await catalog.Done();
    if (!catalog.HasSucceeded()) co_return Log::Warn("{} can't be loaded: {}", url, catalog.Error());
    const auto locations = Addressables::Locations("*");
    Log::Info("{} has {} assets", url, locations.size());
    for (const auto& location : locations) Log::Info("  {}, a {}", location.PrimaryKey, NameOf(location.Kind));
}

Task<> VersionedAddressablesController::TestCatalogLoading(std::string name, std::string version) {
    DebugAddressablesCache();
    Log::Info("{} {} is known: {}", name, version, IsCatalogAssetsLoaded(name, version));
    const LoadHandle catalog = co_await GetOrLoadCatalogAsync(name, version);
    Log::Info("Its catalog has loaded: {}; it is known: {}", catalog.IsValid(), IsCatalogAssetsLoaded(name, version));
}

Task<List<int>> VersionedAddressablesController::GetAvailableVersions(std::string name) try {
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    // A set drops duplicates and sorts by number: v10, v2 and v2 give 2, 10.
    std::set<int> versions;
    for (const auto& location : Addressables::Locations(name)) {
        const std::string_view key = location.PrimaryKey;
        if (!key.starts_with('v')) continue;
        int version = 0;
        const auto [end, error] = std::from_chars(key.data() + 1, key.data() + key.size(), version);
        // Both checks are needed: "v12b" parses as 12 but stops before the end, while a bare "v"
        // or a number too large for int gives an error.
        if (error == std::errc() && end == key.data() + key.size()) versions.insert(version);
    }
    co_return List<int>(versions.begin(), versions.end());
} catch (...) {
    // To the caller a failure looks the same as a puzzle without versions.
    co_return List<int>();
}
