#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/content/LoadHandle.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"

struct PuzzleThemePack;

// The way to the pictures of jigsaw puzzles. Every version of a puzzle has a catalog of its own, which is downloaded once and
// stays on the device; in it the theme pack has the key "name_version".
class VersionedAddressablesController : public Component {
public:
    static inline Ref<VersionedAddressablesController> Instance;
    using Pack = Shared<PuzzleThemePack>;

    // ---- Theme packs: VersionedAddressablesController.Themes.cpp ----

    // A pinned pack outlasts ReleaseAllAssets, until the next one is pinned. The two that can be awaited throw what fails.
    Task<Pack> LoadPuzzleByVersionAsync(std::string name, std::string version, bool pinOnLoad);
    void LoadPuzzleByVersion(std::string name, std::string version, std::function<void(Pack)> onSuccess,
                             std::function<void(std::exception_ptr)> onError, bool pinOnLoad);
    Task<LoadHandleOf<PuzzleThemePack>> LoadPuzzleHandleByVersion(std::string name, std::string version);

    Task<bool> IsVersionCachedAsync(std::string name, std::string version);
    Task<int64_t> GetAssetDownloadSize(std::string name, std::string version);  // 0 as well when it can't be told

    // ---- Catalogs ----

    // From the device, or else from the server; callers at the same time share one load. Empty when it fails.
    Task<LoadHandle> GetOrLoadCatalogAsync(std::string name, std::string version);
    static bool IsCatalogAssetsLoaded(const std::string& name, const std::string& version);

    // ---- Letting go: VersionedAddressablesController.Clear.cpp ----

    void ReleaseAllAssets();
    void ClearCache();  // forgets the catalogs; their files stay
    // Deletes a version's catalog and bundles; without a version, all catalogs of the puzzle.
    Task<> ClearPuzzleCache(std::string name, std::string version);
    Task<> ClearPuzzleDependencyCacheAsync(std::string name, std::string version);

    // ---- For developers, into the log: VersionedAddressablesController.Diagnostics.cpp ----

    static void DebugAddressablesCache();
    Task<> DebugVersionCatalog(std::string name, std::string version);
    Task<> TestCatalogLoading(std::string name, std::string version);
    Task<List<int>> GetAvailableVersions(std::string name);  // of the assets "v1", "v2" ... under this label

private:
    struct TrackedHandle {
        LoadHandle Handle;
        bool PinOnLoad;
    };
    struct Attempt {
        Pack Loaded;
        std::string Reason;  // why not
    };

    void OnCreate() override;
    void OnDestroy() override {
        ReleaseAllAssets();
        ClearCache();
    }

    static std::string GetCacheKey(const std::string& name, const std::string& version);
    static std::string CatalogUrl(const std::string& name, const std::string& version);
    static std::string CatalogFolder(const std::string& name, const std::string& version);  // throws for what is no folder's name
    static bool IsDeviceOnline();
    static void Report(const std::string& operation, const char* phylum, const std::string& subject, const std::string& detail);
    static void ReportIfOnline(const std::string& operation, const char* phylum, const std::string& subject,
                               const std::string& detail);

    Task<> InitializeCachedCatalogsAsync();
    Task<std::shared_ptr<void>> LoadCatalogInternalAsync(std::string name, std::string version);
    static Task<> DownloadCatalog(std::string name, std::string version, std::string file);
    // What it lists can't be had: the next run of the game fetches it anew.
    static void DistrustCatalog(const std::string& name, const std::string& version);
    static Task<> DownloadFileOnce(std::string url, std::string destination);
    Task<LoadHandle> Register(std::string key, std::string file);

    Task<Pack> LoadPuzzle(std::string name, std::string version, bool pinOnLoad, std::string operation, std::string called,
                          std::function<void(Pack)> onSuccess);
    Task<Attempt> TryLoadFromVersionCatalog(std::string name, std::string version, bool pinOnLoad);
    Task<LoadHandleOf<PuzzleThemePack>> TryLoadHandleFromVersionCatalog(std::string name, std::string version);
    void TrackLoadedHandle(LoadHandle handle, bool pinOnLoad);
    void ReleaseTracked(bool pinned);

    // By the catalogs' keys
    std::map<std::string, LoadHandle> catalogCache_, ongoingCatalogLoads_;
    std::set<std::string> cachedVersions_;
    List<TrackedHandle> loadedHandles_;
};
