/*
 * Offers typed loads in three forms: with callbacks, as an awaited handle, and as a download that
 * is only kept. The templates merely translate T into an AssetType and the untyped handle back
 * into T, so the coroutines that do the work need no template. Handles from the first two forms
 * are released singly, together, or when the component is destroyed.
 */
#pragma once

#include <exception>
#include <functional>
#include <set>
#include <string>

#include "engine/content/Assets.h"
#include "engine/content/LoadHandle.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"

// Starts RemoteAddressablesLayer with the game, and holds what is loaded through it.
class RemoteAddressablesController : public Component {
public:
    static inline Ref<RemoteAddressablesController> Instance;
    using OnError = std::function<void(std::exception_ptr)>;

    bool IsAssetCached(const std::string& address);

    template <class T>
    void LoadAssetAsync(std::string address, std::function<void(Shared<T>)> onSuccess, OnError onError) {
        // Gives the untyped handle its type back before the asset reaches onSuccess, which may be
        // empty.
        const auto deliver = [onSuccess = std::move(onSuccess)](LoadHandle handle) {
            if (onSuccess) onSuccess(LoadHandleOf<T>{handle}.Result());
        };
        Run(LoadAndTell(std::move(address), AssetType::Of<T>(), deliver, std::move(onError)));
    }
    // Reports a failure and throws it.
    template <class T>
    Task<LoadHandleOf<T>> LoadAssetHandleAsync(std::string address) {
        co_return LoadHandleOf<T>{co_await LoadAndReport(std::move(address), AssetType::Of<T>())};
    }
    // Brings it onto the device by loading it once; it stays for the run. A failure is only reported.
    template <class T>
    Task<> CacheAssetHandleAsync(std::string address) {
        return Cache(std::move(address), AssetType::Of<T>());
    }

    int LoadedAssetCount() const { return loadedHandles_.Count(); }
    void ReleaseAsset(LoadHandle handle);
    void ReleaseAllAssets();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override { ReleaseAllAssets(); }

    Task<LoadHandle> Load(std::string address, AssetType type, const char* operation, std::function<void(LoadHandle)> deliver);
    Task<> LoadAndTell(std::string address, AssetType type, std::function<void(LoadHandle)> deliver, OnError onError);
    Task<LoadHandle> LoadAndReport(std::string address, AssetType type);
    Task<> Cache(std::string address, AssetType type);

    // ReleaseAsset and ReleaseAllAssets work on the first list only; what CacheAssetHandleAsync
    // loaded stays in the second.
    List<LoadHandle> loadedHandles_, cachedHandles_;
    // Addresses that were once found complete on the device.
    std::set<std::string> isAssetCached_;
};
