#pragma once

#include <map>
#include <stdexcept>
#include <string>

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/IDownloadManager.h"
#include "game/content/RequestOutcome.h"
#include "game/foundation/Persist.h"

// What the download managers of live events share. An event names the asset that it needs now; this downloads it, keeps it, and
// hands it out again without another request. TManager is the event's own class, of which there is one for the whole run.
template <class TAsset, class TManager>
class BaseDownloadManager : public Component, public IDownloadManager {
public:
    static inline Ref<TManager> Instance;
    using Progress = std::function<void(float)>;

    // ---- What the event supplies ----

    virtual std::string ManagerName() const = 0;   // begins the tag of all it reports
    virtual std::string GetAssetIdentifier() = 0;  // empty when it needs none
    virtual Task<Shared<TAsset>> DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress, bool loadIntoMemory) = 0;
    virtual bool ShouldSkipAsset(const std::string& /*identifier*/) { return false; }  // true for one that comes with the game

    // ---- What it gets ----

    // None unless it was loaded and hasn't been released since
    virtual Shared<TAsset> GetCachedAsset(const std::string& identifier) {
        const auto found = downloadedAssets_.find(identifier);
        return found != downloadedAssets_.end() && found->second.Handle.IsValid() ? found->second.Handle.Result() : nullptr;
    }

    // What is on the device already is loaded on the way.
    Task<bool> CheckIfDownloadRequiredAsync() override try {
        const std::string identifier = GetAssetIdentifier();
        if (!IsWanted(identifier) || GetCachedAsset(identifier)) co_return false;
        const auto& requests = AddressablesRequestManager::Instance;
        if (!requests || !co_await requests->IsAssetCachedAsync(identifier)) co_return true;
        co_return !co_await DownloadAndLoadAssetAsync(identifier, nullptr, true);
    } catch (...) {
        AnalyticsSDK::LogException(ManagerName() + ".CheckIfDownloadRequiredAsync.LoadFromCache");
        co_return true;
    }

    Task<bool> DownloadWithProgress(Progress onProgress) override {
        const std::string identifier = GetAssetIdentifier();
        const bool isWanted = IsWanted(identifier);
        if (isWanted) try {
                co_return bool(co_await DownloadAndLoadAssetAsync(identifier, onProgress, true));
            } catch (...) {
                AnalyticsSDK::LogException(ManagerName() + ".DownloadWithProgress");
            }
        if (onProgress) onProgress(1);
        co_return !isWanted;
    }

    void ReleaseDownloadedAsset(const std::string& identifier) {
        const auto kept = downloadedAssets_.extract(identifier);
        const auto& requests = AddressablesRequestManager::Instance;
        if (kept && requests) requests->ReleaseAsset(kept.mapped().RequestId);
    }

protected:
    void OnCreate() override {
        if (!Persist(static_cast<TManager&>(*this))) SceneObject::Destroy(Object());
    }

    // Both report a failure and throw it. Without `loadIntoMemory` they give none and keep nothing.
    Task<Shared<TAsset>> DownloadAssetAsync(std::string identifier, Progress onProgress = nullptr, bool loadIntoMemory = true,
                                            std::string metadataPrefix = "") {
        if (Shared<TAsset> kept = GetCachedAsset(identifier)) co_return kept;
        if (identifier.empty()) Fail("InvalidIdentifier", std::invalid_argument("Identifier cannot be null or empty"));
        const auto& requests = AddressablesRequestManager::Instance;
        if (!requests) Fail("ManagerNotFound", std::logic_error("AddressablesRequestManager instance not found"));

        AddressablesLoad<TAsset> load{.Priority = AddressablesRequestPriority::High,
                                      .OnProgress = Guarded(std::move(onProgress), TagOf("OnProgress." + identifier)),
                                      .Metadata = (metadataPrefix.empty() ? ManagerName() : metadataPrefix) + "." + identifier,
                                      .LoadIntoMemory = loadIntoMemory};
        const auto outcome = co_await RequestOutcome<TAsset>::Of(identifier, std::move(load));
        if (outcome.Error)
            Fail("AssetDownload." + identifier,
                 std::runtime_error("Failed to download asset '" + identifier + "': " + outcome.Error->Message));
        if (!loadIntoMemory) {
            requests->ReleaseAsset(outcome.RequestId);
            co_return nullptr;
        }
        ReleaseDownloadedAsset(identifier);
        downloadedAssets_[identifier] = {outcome.RequestId, {requests->HandleOf(outcome.RequestId)}};
        co_return outcome.Asset;
    }
    Task<Shared<TAsset>> DownloadAssetAsync(AssetReference assetReference, Progress onProgress = nullptr,
                                            bool loadIntoMemory = true, std::string metadataPrefix = "") {
        if (!assetReference.RuntimeKeyIsValid())
            Fail("InvalidAssetReference", std::invalid_argument("AssetReference is null or has an invalid runtime key"));
        co_return co_await DownloadAssetAsync(assetReference.AssetGUID, std::move(onProgress), loadIntoMemory, metadataPrefix);
    }

private:
    struct Kept {
        std::string RequestId;
        LoadHandleOf<TAsset> Handle;
    };

    bool IsWanted(const std::string& identifier) { return !identifier.empty() && !ShouldSkipAsset(identifier); }
    std::string TagOf(const std::string& step) const { return ManagerName() + ".DownloadAssetAsync." + step; }

    template <class Error>
    [[noreturn]] void Fail(const std::string& step, const Error& error) const {
        AnalyticsSDK::LogException(error, TagOf(step));
        throw error;
    }

    // A progress bar that throws must not fail the download.
    static Progress Guarded(Progress onProgress, std::string tag) {
        return [onProgress = std::move(onProgress), tag = std::move(tag)](float progress) {
            try {
                if (onProgress) onProgress(progress);
            } catch (...) {
                AnalyticsSDK::LogException(tag);
            }
        };
    }

    std::map<std::string, Kept> downloadedAssets_;
};
