/*
 * Prepares the asset system and its catalogs, answers whether an asset is on the device, and lets
 * go of what was loaded. Callers of InitializeAsync share one attempt, which starts the system and
 * then loads the catalogs named in the remote config. catalogCache_ remembers the addresses
 * loaded, so a later request for the same catalog costs nothing. Handles and requests are kept in
 * two maps under the same request id, and releasing has to keep the two in step.
 */
#include "game/content/AddressablesRequestManager.h"

#include "engine/content/Addressables.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"
#include "engine/data/Problem.h"
#include "engine/net/Http.h"
#include "game/content/AddressablesAnalyticsHelper.h"
#include "game/content/DownloadReports.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Launch.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/AddressableUrlsConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(AddressablesRequestManager);

using namespace DownloadReports;

void AddressablesRequestManager::OnCreate() {
    // When Persist refuses, the object is destroyed and gets no queue.
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    downloadQueue_.emplace(Config.MaxConcurrentDownloads);
}

// ---- The catalogs ----

Task<> AddressablesRequestManager::InitializeAsync() try {
    if (isInitialized_) co_return;
    // Callers that come while an attempt runs join it. One that is over without having set
    // isInitialized_ has failed, and the next caller begins a new one.
    if (!attempt_ || attempt_->IsOver) {
        attempt_ = MakeShared<Attempt>();
        attempt_->Work = Run(TryToInitialize(attempt_));
    }
    // A copy of its own, since ForgetCatalogs may clear attempt_ during the wait.
    const Shared<Attempt> joined = attempt_;
    co_await joined->Work;
    if (joined->Error) std::rethrow_exception(joined->Error);
} catch (...) {
    // The error ends here: the caller isn't told, and isInitialized_ stays false, so a later call
    // tries again.
    AnalyticsSDK::LogException("InitializeAsync");
}

static void OnWebRequestOverride(HttpRequest& request) {
    const auto& manager = AddressablesRequestManager::Instance;
    // The timeout is read anew whenever the hook runs, so a change to the config takes effect; the
    // constant serves when there is no manager.
    request.TimeoutSeconds = manager ? manager->Config.RequestTimeoutSeconds : Constants::API::ADDRESSABLES_TIMEOUT_IN_SECONDS;
}

static void InitializeAddressables() try {
    Addressables::SetRequestHook(OnWebRequestOverride);
    Addressables::Initialize();
} catch (...) {
    throw std::runtime_error("Addressables initialization failed: " + MessageOf());
}

// For whoever wonders why the league doesn't turn up
static void LogCatalogDiagnostics(const char* phase) {
    const auto catalogs = Addressables::Locators();
    Log::Info("{} catalogs {}", catalogs.size(), phase);
    for (const Addressables::Locator& catalog : catalogs) {
        const bool hasLeague = std::ranges::count(catalog.Keys, Constants::Event::VezavOrerez::AddressableLabel) > 0;
        Log::Info("  {}{}", catalog.Id, hasLeague ? ", with the league's label" : "");
    }
}

// Stores its error in the attempt instead of throwing, so that each caller who joined can rethrow
// it for itself.
Task<> AddressablesRequestManager::TryToInitialize(Shared<Attempt> attempt) {
    const int64_t start = Now();
    try {
        co_await NextFrame();
        InitializeAddressables();
        if (Config.EnableDebugLogs) LogCatalogDiagnostics("after InitializeAsync");
        co_await LoadRemoteCatalogs();
        if (Config.EnableDebugLogs) LogCatalogDiagnostics("after remote catalogs loaded");
        isInitialized_ = true;
    } catch (...) {
        AddressablesAnalyticsHelper::LogException("Initialize", {}, "Initialization");
        attempt->Error = std::current_exception();
    }
    // Set on success and failure alike; without it a failed attempt would be joined for ever and
    // never replaced.
    attempt->IsOver = true;
    DevEvent({.kingdom = Constants::AnalyticsConstants::SPLASH_TIMING,
              .phylum = "AddressablesRequestManager.InitializeAsync",
              .value2 = static_cast<float>(Now() - start)});
}

Task<> AddressablesRequestManager::LoadRemoteCatalogs() {
    std::vector<Task<>> loads;
    // Trimmed first because the address is also the key in catalogCache_: with and without a
    // trailing space it must count as one catalog.
    for (const std::string& url : GetRemoteCatalogUrls()) loads.push_back(LoadCatalogAsync(std::string(Trimmed(url))));
    co_await All(std::move(loads));
}

// A config that hasn't arrived gives an empty list quietly; one that has arrived without addresses
// is logged as an exception. Either way the caller gets an empty list and goes on without remote
// catalogs.
List<std::string> AddressablesRequestManager::GetRemoteCatalogUrls() try {
    const auto& config = FirebaseConfig::Instance;
    if (!config || !config->FirebaseStaticData) return {};
    const auto& urls = config->FirebaseStaticData->AddressableUrls;
    if (!urls) throw std::runtime_error("AddressableUrls is null.");
    if (urls->Android.URLs.empty())
        throw std::runtime_error("No Addressables catalog URLs found in remote config for current platform.");
    return urls->Android.URLs;
} catch (...) {
    AnalyticsSDK::LogException("GetRemoteCatalogUrls");
    return {};
}

Task<> AddressablesRequestManager::LoadCatalogAsync(std::string url) {
    // An address enters the cache only after a successful load, so a failed catalog can be tried
    // again.
    if (url.empty() || catalogCache_.contains(url)) co_return;
    const int64_t start = Now();
    try {
        const LoadHandle catalog = Addressables::LoadCatalog(url, Addressables::Keep::ForTheRun);
        co_await catalog.Done();
        if (!catalog.HasSucceeded()) throw std::runtime_error("Catalog load failed: " + catalog.Error());
    } catch (...) {
        AddressablesAnalyticsHelper::LogCatalogLoad(url, Now() - start, MessageOf());
        AddressablesAnalyticsHelper::LogException("LoadCatalog", url);
        // Passed on after logging, so that the caller fails too: a request with a broken catalog
        // of its own ends as PROCESS_ERROR.
        throw;
    }
    catalogCache_.insert(url);
    AddressablesAnalyticsHelper::LogCatalogLoad(url, Now() - start);
}

// The three belong together. If isInitialized_ stayed true, InitializeAsync would return at once,
// and if catalogCache_ stayed filled, LoadCatalogAsync would skip the catalogs it names.
void AddressablesRequestManager::ForgetCatalogs() {
    isInitialized_ = false;
    attempt_ = nullptr;
    catalogCache_.clear();
}

ENLIST(Launch::OnDeviceCleared, [] {
    if (AddressablesRequestManager::Instance) AddressablesRequestManager::Instance->ForgetCatalogs();
});

// ---- On the device ----

Task<bool> AddressablesRequestManager::IsAssetCachedAsync(std::string address) {
    if (address.empty()) co_return false;
    co_await EnsureInitializedAsync();
    // An unknown size is not equal to 0, so it counts as not cached.
    co_return Addressables::DownloadSize(address) == 0;
}

Task<bool> AddressablesRequestManager::IsAssetCachedAsync(const AssetReference& assetReference) {
    // An invalid reference becomes an empty address, which the other overload answers with false.
    return IsAssetCachedAsync(assetReference.RuntimeKeyIsValid() ? assetReference.AssetGUID : "");
}

// ---- What was loaded ----

LoadHandle AddressablesRequestManager::HandleOf(const std::string& requestId) const {
    const auto found = loadedHandles_.find(requestId);
    return found == loadedHandles_.end() ? LoadHandle() : found->second;
}

void AddressablesRequestManager::ReleaseAsset(const std::string& requestId) {
    // The entry leaves the map as its handle is released, so a second call with the same id finds
    // nothing to release.
    if (auto loaded = loadedHandles_.extract(requestId)) loaded.mapped().Release();
    activeRequests_.erase(requestId);
}

void AddressablesRequestManager::ReleaseAllAssets() {
    // The requests are thinned out first, because those that remain decide which handles stay. A
    // failed one goes even if pinned, as it has no asset to protect.
    std::erase_if(activeRequests_, [](const auto& entry) {
        const AddressablesRequest& request = *entry.second;
        return !request.PinOnLoad || request.Status == AddressablesRequestStatus::Failed;
    });
    // Released before the entries are erased, since the map is where the handles are found.
    for (auto& [id, handle] : loadedHandles_)
        if (!activeRequests_.contains(id)) handle.Release();
    std::erase_if(loadedHandles_, [this](const auto& loaded) { return !activeRequests_.contains(loaded.first); });
}
