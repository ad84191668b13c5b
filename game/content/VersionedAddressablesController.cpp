/*
 * Finds, downloads and registers the catalog that belongs to one version of a puzzle.
 * GetOrLoadCatalogAsync is the way in: it answers from catalogCache_, joins a load that is under
 * way, or starts LoadCatalogInternalAsync, which downloads the file if needed and hands it to
 * Register. When the component is created, InitializeCachedCatalogsAsync registers the files
 * already on the device. Keys, URLs and folders come from the helpers at the top, which drop the
 * round from a name so that its rounds share one catalog.
 */
#include "game/content/VersionedAddressablesController.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "engine/content/Addressables.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "engine/net/Http.h"
#include "game/content/AddressablesAwaiter.h"
#include "game/content/DownloadReports.h"
#include "game/content/RemoteAddressablesConstants.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/content/Rounds.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"

COMPONENT(VersionedAddressablesController);

using namespace DownloadReports;

static const std::string Root = "addr_catalogs", CatalogFile = "/catalog_v1.json";
// 8 MiB, or 8,388,608 bytes: the limit that DownloadFileOnce sets for a catalog.
static constexpr size_t MostCatalogBytes = 8 << 20;

void VersionedAddressablesController::OnCreate() {
    // When Persist returns false, the object is destroyed and loads no catalogs.
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    Run(InitializeCachedCatalogsAsync());
}

// ---- Names and places ----

static std::string Replaced(std::string text, char letter, char by) {
    std::ranges::replace(text, letter, by);
    return text;
}
static std::string SanitizeName(const std::string& name) { return Replaced(Rounds::SourceOf(name), ' ', '_'); }
// Brings back the spaces, because GetCacheKey keeps them: the folder "Old_Town" has to give the
// key "Old Town_3", not "Old_Town_3".
static std::string UnsanitizeName(const std::string& folder) { return Replaced(folder, '_', ' '); }

// "Harbour-2" with version "3" gives "Harbour_3", the same key as for "Harbour" itself.
std::string VersionedAddressablesController::GetCacheKey(const std::string& name, const std::string& version) {
    return Rounds::SourceOf(name) + "_" + version;
}

std::string VersionedAddressablesController::CatalogUrl(const std::string& name, const std::string& version) {
    return fmt::format("{}/Android/Puzzles/{}/{}{}", RemoteAddressablesConstants::GetCdnBase(), Http::Escape(SanitizeName(name)),
                       Http::Escape(version), CatalogFile);
}

std::string VersionedAddressablesController::CatalogFolder(const std::string& name, const std::string& version) {
    // Rejects steps that would lead out of the puzzle's place below Root, which matters because
    // ClearPuzzleCache deletes the folder returned here. The length 3 is given because the
    // characters include a zero byte, at which a plain literal would end.
    const auto leadsElsewhere = [](const std::string& step) {
        return step == "." || step == ".." || step.find_first_of(std::string_view("/\\\0", 3)) != std::string::npos;
    };
    if (SanitizeName(name).empty() || leadsElsewhere(SanitizeName(name)) || leadsElsewhere(version))
        throw std::invalid_argument("This is no puzzle's name and version: " + GetCacheKey(name, version));
    // "Old Town-2" and "3" give "addr_catalogs/Old_Town/3"; an empty version gives the folder
    // above, with all versions.
    return Root + "/" + SanitizeName(name) + (version.empty() ? "" : "/" + version);
}

static bool IsNonEmptyFile(const std::string& file) {
    std::error_code error;
    // file_size has to run first, as it sets error. On failure it returns the largest possible
    // number, which would pass the size test alone. A file with just "{}" has 2 bytes and counts
    // as empty.
    return std::filesystem::file_size(Files::FullPath(file), error) > 2 && !error;
}

static std::string ToFileUri(const std::string& file) { return "file://" + Http::Escape(Files::FullPath(file)); }

bool VersionedAddressablesController::IsCatalogAssetsLoaded(const std::string& name, const std::string& version) {
    return Addressables::HasKey(GetCacheKey(name, version));
}

// ---- Reports ----

bool VersionedAddressablesController::IsDeviceOnline() { return NetworkData::CanReachServer(); }

void VersionedAddressablesController::Report(const std::string& operation, const char* phylum, const std::string& subject,
                                             const std::string& detail) {
    DevException({.kingdom = "VersionedAddressablesController." + operation,
                  .phylum = phylum,
                  .analyticsClass = subject,
                  .order = detail,
                  .family = NowText()});
}

void VersionedAddressablesController::ReportIfOnline(const std::string& operation, const char* phylum, const std::string& subject,
                                                     const std::string& detail) {
    if (IsDeviceOnline()) Report(operation, phylum, subject, detail);
}

// ---- Catalogs ----

// A file that is no catalog is deleted, so that the next load fetches it anew.
Task<LoadHandle> VersionedAddressablesController::Register(std::string key, std::string file) {
    // The catalog lasts only while its handle is held, which is why a success goes into
    // catalogCache_ until ClearCache releases it.
    const LoadHandle catalog = Addressables::LoadCatalog(ToFileUri(file), Addressables::Keep::WhileHeld);
    co_await catalog.Done();
    if (catalog.HasSucceeded())
        catalogCache_[key] = catalog;
    else
        Files::Delete(file);
    co_return catalog;
}

Task<> VersionedAddressablesController::InitializeCachedCatalogsAsync() try {
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    // Reads the folders back in the order in which CatalogFolder builds them: puzzle, then
    // version.
    for (const std::string& puzzle : Files::FoldersIn(Root))
        for (const std::string& version : Files::FoldersIn(Root + "/" + puzzle)) {
            const std::string file = Root + "/" + puzzle + "/" + version + CatalogFile;
            if (IsNonEmptyFile(file))
                co_await Register(GetCacheKey(UnsanitizeName(puzzle), version), file);
            else
                Files::Delete(file);
        }
} catch (...) {
    // Each catalog is looked for again when its puzzle is needed.
}

Task<LoadHandle> VersionedAddressablesController::GetOrLoadCatalogAsync(std::string name, std::string version) try {
    const std::string key = GetCacheKey(name, version);
    if (const auto known = catalogCache_.find(key); known != catalogCache_.end() && known->second.IsValid())
        co_return known->second;
    LoadHandle& ongoing = ongoingCatalogLoads_[key];
    // A load that is still running is shared, so callers that ask together cause one download. One
    // that is done, but left no valid handle in the cache, is started anew.
    if (!ongoing.IsValid() || ongoing.IsDone())
        ongoing = LoadHandle::Start([&](LoadHandle::Progress) { return LoadCatalogInternalAsync(name, version); });
    co_await AddressablesAwaiter::AsTask(ongoing);
    co_return catalogCache_[key];
} catch (...) {
    // Callers get an invalid handle instead of an exception, and decide for themselves whether
    // they can go on without the catalog.
    if (IsDeviceOnline()) AnalyticsSDK::LogException("VersionedAddressablesController.GetOrLoadCatalogAsync", name, version);
    co_return LoadHandle();
}

Task<std::shared_ptr<void>> VersionedAddressablesController::LoadCatalogInternalAsync(std::string name, std::string version) try {
    const std::string file = CatalogFolder(name, version) + CatalogFile;
    if (!IsNonEmptyFile(file)) co_await DownloadCatalog(name, version, file);
    const LoadHandle catalog = co_await Register(GetCacheKey(name, version), file);
    // The null result carries nothing: the catalog reaches the callers through catalogCache_,
    // which Register has just filled.
    if (catalog.HasSucceeded()) co_return nullptr;
    Report("LoadCatalogInternalAsync", "CatalogLoadFailed", name, version + "|" + catalog.Error());
    throw std::runtime_error("Catalog load failed: " + catalog.Error());
} catch (...) {
    ReportIfOnline("LoadCatalogInternalAsync", "Exception", name, version + "|" + MessageOf());
    throw;
}

void VersionedAddressablesController::DistrustCatalog(const std::string& name, const std::string& version) {
    // Offline the file stays, as it could not be replaced. Only the file is deleted; the handle in
    // catalogCache_ is left as it is.
    if (IsDeviceOnline()) Files::Delete(CatalogFolder(name, version) + CatalogFile);
}

Task<> VersionedAddressablesController::DownloadCatalog(std::string name, std::string version, std::string file) {
    // Without a connection this fails before any request is sent.
    if (!IsDeviceOnline()) throw std::runtime_error("Catalog not available offline: " + GetCacheKey(name, version));
    const int64_t start = Now();
    try {
        co_await DownloadFileOnce(CatalogUrl(name, version), file);
    } catch (...) {
        ReportIfOnline("LoadCatalogInternalAsync", "CatalogDownloadFailed", name,
                       fmt::format("{}|{}|{}", version, MessageOf(), Now() - start));
        throw;
    }
}

// Makes a single attempt. A failed answer is thrown inside the try, so the handler logs it too
// before it reaches DownloadCatalog.
Task<> VersionedAddressablesController::DownloadFileOnce(std::string url, std::string destination) try {
    HttpRequest request{.Url = url, .TimeoutSeconds = double(Constants::API::TIMEOUT_IN_SECONDS), .ToFile = destination};
    request.MostBytes = MostCatalogBytes;
    const HttpAnswer answer = co_await Http::Send(std::move(request));
    if (answer) co_return;
    ReportIfOnline("DownloadFileOnce", "DownloadFailed", url, answer.Error);
    throw std::runtime_error(fmt::format("Download failed: {} ({})", answer.Error, url));
} catch (...) {
    AnalyticsSDK::LogException("VersionedAddressablesController.DownloadFileOnce", url, Files::FullPath(destination));
    throw;
}
