#pragma once

#include <cstdint>
#include <string>

#include "engine/content/Assets.h"
#include "engine/content/LoadHandle.h"

// Downloadable assets without queue or retries, for those who bring their own catalogs: the jigsaw puzzles. What fails is thrown.
namespace RemoteAddressablesLayer {

Task<> InitializeAsync();  // once; after a failure the next call tries again
inline Task<> EnsureInitializedAsync() { return InitializeAsync(); }
bool IsInitialized();

Task<> LoadCatalogAsync(std::string url);  // a catalog that fails is left out, silently
bool IsAssetCached(const std::string& address);

// ---- Only once it is initialised ----

int64_t GetDownloadSize(const std::string& keyOrLabel);  // the bytes that are still missing
Task<> DownloadDependenciesAsync(std::string keyOrLabel, LoadHandle::Progress progress = nullptr);

Task<LoadHandle> LoadAssetAsync(std::string address, AssetType type);
template <class T>
Task<LoadHandleOf<T>> LoadAssetAsync(std::string address) {
    co_return LoadHandleOf<T>{co_await LoadAssetAsync(std::move(address), AssetType::Of<T>())};
}

}
