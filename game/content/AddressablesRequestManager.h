#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/scene/Component.h"
#include "game/content/AddressablesConfig.h"
#include "game/content/AddressablesDownloadQueue.h"
#include "game/content/AddressablesRequest.h"

// The way to downloadable assets: it knows the catalogs, queues the downloads, tries again where that may help, and holds what
// was loaded until it is released.
//   manager->LoadAssetAsync<Theme>("Halloween", {.Priority = High, .OnSuccess = [](Shared<Theme> theme, int64_t) { ... }});
class AddressablesRequestManager : public Component {
public:
    static inline Ref<AddressablesRequestManager> Instance;

    AddressablesConfig Config;

    // ---- The catalogs ----

    // Loads those that the remote config names, or waits for the attempt that is running. It never throws: after a failure the
    // next call tries again. Every request and cache test begins with it.
    Task<> InitializeAsync();
    Task<> EnsureInitializedAsync() { return InitializeAsync(); }
    bool IsInitialized() const { return isInitialized_; }
    bool HasTriedToInitialize() const { return attempt_ && attempt_->IsOver; }

    Task<> LoadCatalogAsync(std::string url);  // once in a run; throws when it fails
    static List<std::string> GetRemoteCatalogUrls();
    void ForgetCatalogs();  // their copies are gone from the device: the next start fetches them anew

    // ---- Requests: AddressablesRequestManager.Requests.cpp ----

    // Both answer the request's id at once; none for an empty key, whose failure is told before they return.
    template <class T>
    std::string LoadAssetAsync(std::string address, AddressablesLoad<T> load = {}) {
        return Accept({std::move(address), std::move(load)}, "INVALID_ADDRESS", "Address cannot be null or empty");
    }
    template <class T>
    std::string LoadAssetAsync(const AssetReference& assetReference, AddressablesLoad<T> load = {}) {
        return Accept({assetReference.AssetGUID, std::move(load)}, "INVALID_assetReference", "assetReference cannot be null");
    }
    std::optional<AddressablesRequestStatus> GetRequestStatus(const std::string& requestId) const;
    static bool ShouldRetry(std::string message);

    // Whether nothing of it is left to download
    Task<bool> IsAssetCachedAsync(std::string address);
    Task<bool> IsAssetCachedAsync(const AssetReference& assetReference);

    // ---- What was loaded ----

    LoadHandle HandleOf(const std::string& requestId) const;  // valid until the request is released
    void ReleaseAsset(const std::string& requestId);
    void ReleaseAllAssets();  // but the pinned ones, and forgets what failed

private:
    using Request = Shared<AddressablesRequest>;
    struct Attempt {
        Running Work;
        bool IsOver = false;
        std::exception_ptr Error;
    };

    void OnCreate() override;
    void OnDestroy() override { ReleaseAllAssets(); }

    Task<> TryToInitialize(Shared<Attempt> attempt);
    Task<> LoadRemoteCatalogs();

    std::string Accept(AddressablesRequest wanted, const char* codeIfEmpty, const char* messageIfEmpty);
    Task<> ProcessRequestAsync(Request request);
    void EnqueueDownload(const Request& request);
    Task<> DownloadAndLoadAssetAsync(Request request);
    static Task<> TryToDownload(Request request, int retry);
    Task<bool> LoadAssetDirectAsync(Request request);
    void Complete(const Request& request, LoadHandle handle = {});
    static void HandleRequestFailure(const Request& request, const char* errorCode);

    bool isInitialized_ = false;
    Shared<Attempt> attempt_;             // the running one, or the last
    std::set<std::string> catalogCache_;  // the addresses of those that are loaded
    std::optional<AddressablesDownloadQueue> downloadQueue_;
    std::map<std::string, Request> activeRequests_;
    std::map<std::string, LoadHandle> loadedHandles_;
};
