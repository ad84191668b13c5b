#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/content/LoadHandle.h"

struct HttpRequest;

// Finds downloadable assets by a key, wherever they lie, and brings the bundles that they need:
//   LoadHandleOf<Theme> theme = Addressables::LoadAsset<Theme>("Halloween");
//   co_await theme.Done();
// A key is the name of an asset, its GUID, a label, or "*" for all in a catalog. The catalogs tell which there are; the latest is
// asked first. The error of a load tells whether another try may help: "Network Error: Request timeout", "HTTP/1.1 503 Service
// Unavailable".
namespace Addressables {

void Initialize();  // FileError when the device has no place for bundles

// Sees every request before it is sent, for its time-out and headers.
void SetRequestHook(std::function<void(HttpRequest&)> hook);

// ---- Catalogs ----

// From a server or a "file://" address. A server's catalog stays on the device, and serves when that gives none.
enum class Keep { WhileHeld, ForTheRun };
LoadHandle LoadCatalog(std::string url, Keep keep);

struct Locator {
    std::string Id;  // the catalog's address
    std::vector<std::string> Keys;
};
std::vector<Locator> Locators();
bool HasKey(const std::string& key);

struct Location {
    std::string PrimaryKey;  // the asset's name
    AssetKind Kind;
    std::string Bundle;  // its address
};
std::vector<Location> Locations(const std::string& key);

// ---- Bundles ----

std::optional<int64_t> DownloadSize(const std::string& key);  // what is still missing; nothing for an unknown key
LoadHandle DownloadDependencies(std::string key);
bool ClearDependencyCache(const std::string& key);  // false when one of its bundles is in use, and stays

// ---- Assets ----

// Downloads what is missing. Of a label it gives the first asset of that type. A success is never empty.
LoadHandle LoadAsset(std::string key, AssetType type);
template <class T>
LoadHandleOf<T> LoadAsset(std::string key) {
    return {LoadAsset(std::move(key), AssetType::Of<T>())};
}

}
