/*
 * Carries one request from acceptance to its callback. ProcessRequestAsync prepares the catalogs
 * and asks whether the asset is on the device: a cached one is loaded directly, another goes
 * through the download queue and is loaded afterwards. Complete and HandleRequestFailure are the
 * two ends, and both put off the caller's callback with Later. An accepted request stays in
 * activeRequests_ after its end, until it is released.
 */
#include "game/content/AddressablesRequestManager.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Addressables.h"
#include "engine/data/Names.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/time/Workers.h"
#include "game/content/AddressablesAnalyticsHelper.h"
#include "game/content/AddressablesAwaiter.h"

using Status = AddressablesRequestStatus;
namespace Analytics = AddressablesAnalyticsHelper;

// A refusal calls OnFailure before returning and gives an empty id, and nothing is stored.
// Otherwise the request is stored before its work starts, so its status can be asked for from then
// on.
std::string AddressablesRequestManager::Accept(AddressablesRequest wanted, const char* codeIfEmpty, const char* messageIfEmpty) {
    if (wanted.Identifier.empty()) {
        if (wanted.OnFailure) wanted.OnFailure({.Message = messageIfEmpty, .ErrorCode = codeIfEmpty});
        return "";
    }
    const Request request = MakeShared<AddressablesRequest>(std::move(wanted));
    request->RequestId = Random::Guid();
    activeRequests_[request->RequestId] = request;
    Run(ProcessRequestAsync(request));
    return request->RequestId;
}

std::optional<Status> AddressablesRequestManager::GetRequestStatus(const std::string& requestId) const {
    const auto found = activeRequests_.find(requestId);
    return found == activeRequests_.end() ? std::nullopt : std::optional(found->second->Status);
}

// Takes the shared pointer by value, so the request lives through the waits even if it is released
// from activeRequests_ meanwhile.
Task<> AddressablesRequestManager::ProcessRequestAsync(Request request) try {
    co_await EnsureInitializedAsync();
    co_await LoadCatalogAsync(request->CustomCatalogUrl);
    if (Config.CheckCacheBeforeDownload) {
        // Size 0 means that nothing is left to download. An unknown size doesn't equal 0, so it is
        // noted as 0 bytes but still goes to the queue, as does every request when the check is
        // turned off.
        const std::optional<int64_t> size = Addressables::DownloadSize(request->Identifier);
        request->DownloadSizeBytes = size.value_or(0);
        request->IsCached = size == 0;
    }
    if (!request->IsCached) co_return EnqueueDownload(request);
    if (!request->LoadIntoMemory) co_return Complete(request);

    request->SetStatus(Status::Downloading);
    const bool isLoaded = co_await LoadAssetDirectAsync(request);
    if (isLoaded && Config.LogAnalyticsForCachedLoads) Analytics::LogAssetLoad(*request);
} catch (...) {
    HandleRequestFailure(request, "PROCESS_ERROR");
}

// ---- The download ----

void AddressablesRequestManager::EnqueueDownload(const Request& request) {
    request->SetStatus(Status::Queued);
    Analytics::LogDownloadStart(*request);
    // This request isn't in the queue yet, hence the 1: with two waiting it reports 3.
    Analytics::LogQueueEvent("Enqueue", *request, downloadQueue_->QueuedRequestCount() + 1,
                             downloadQueue_->ActiveDownloadCount());
    const auto download = [self = Ref(*this), request] { return self->DownloadAndLoadAssetAsync(request); };
    // A throw here ends in ProcessRequestAsync, which reports it as PROCESS_ERROR.
    if (!downloadQueue_->Enqueue(request->RequestId, request->Priority, download))
        throw std::runtime_error("Failed to enqueue download request");
}

// Judges by the wording alone: "Download failed: Connection lost" contains "connection" and is
// tried again. The message is put in lower case first, so words added to the list must be in lower
// case too.
bool AddressablesRequestManager::ShouldRetry(std::string message) {
    static constexpr std::string_view passing[] = {"network", "timeout",     "connection", "unreachable", "dns",
                                                   "ssl",     "certificate", "502",        "503",         "504"};
    std::ranges::transform(message, message.begin(), LowerLetter);
    return std::ranges::any_of(passing, [&](std::string_view word) { return message.find(word) != std::string::npos; });
}

Task<> AddressablesRequestManager::DownloadAndLoadAssetAsync(Request request) {
    request->SetStatus(Status::Downloading);
    const int maxRetries = Config.MaxRetryAttempts;
    // The first attempt is number 0, so a MaxRetryAttempts of 2 allows three attempts. An error
    // that ShouldRetry doesn't recognise ends them early.
    for (int retry = 0; retry <= maxRetries; ++retry) try {
            co_await TryToDownload(request, retry);
            break;
        } catch (...) {
            if (retry == maxRetries || !ShouldRetry(MessageOf())) co_return HandleRequestFailure(request, "DOWNLOAD_ERROR");
        }

    if (!request->LoadIntoMemory) {
        Complete(request);
        Analytics::LogDownloadComplete(*request);
    } else if (co_await LoadAssetDirectAsync(request)) {
        Analytics::LogDownloadComplete(*request);
        Analytics::LogAssetLoad(*request);
    }
}

Task<> AddressablesRequestManager::TryToDownload(Request request, int retry) {
    if (request->OnDownloadStart) request->OnDownloadStart(request->DownloadSizeBytes);
    // Waits 1 second before the first retry, 2 before the second, 4 before the third. The wait
    // stands here because a catch block can't contain co_await.
    if (retry > 0) co_await RealSeconds(std::exp2(retry - 1));
    const LoadHandle download = Addressables::DownloadDependencies(request->Identifier);
    co_await AddressablesAwaiter::Follow(download, request->OnProgress);
    // Follow stops without a last report once the download is done, so the end is told here.
    if (request->OnProgress) request->OnProgress(1);
    // The handle's own error is part of the message because ShouldRetry searches it.
    if (!download.HasSucceeded()) throw std::runtime_error("Download failed: " + download.Error());
}

// ---- The load and the outcome ----

Task<bool> AddressablesRequestManager::LoadAssetDirectAsync(Request request) try {
    const LoadHandle handle = Addressables::LoadAsset(request->Identifier, request->Type);
    co_await AddressablesAwaiter::AsTask(handle);
    Complete(request, handle);
    co_return true;
} catch (...) {
    HandleRequestFailure(request, "LOAD_ERROR");
    co_return false;
}

static Task<> ReleaseHandleAfterCallback(LoadHandle handle) {
    co_await NextFrame();
    handle.Release();
}

// Without a valid handle, as for a request that only wants the files on the device, OnSuccess gets
// a null asset and nothing is kept.
void AddressablesRequestManager::Complete(const Request& request, LoadHandle handle) {
    request->SetStatus(Status::Completed);
    const bool isKept = handle.IsValid() && !Config.AutoReleaseHandles;
    // Kept under the request's id, which is what ReleaseAsset needs to find it again.
    if (isKept) loadedHandles_[request->RequestId] = handle;
    Later([request, handle, isKept, asset = handle.IsValid() ? handle.Untyped() : nullptr] {
        request->OnSuccess(asset, request->DownloadSizeBytes);
        // Released only after OnSuccess has run and a further frame has passed, so the caller has
        // the asset in hand before the handle goes.
        if (handle.IsValid() && !isKept) ::Start(ReleaseHandleAfterCallback(handle));
    });
}

// In a catch block
void AddressablesRequestManager::HandleRequestFailure(const Request& request, const char* errorCode) {
    request->SetStatus(Status::Failed);
    // Built now, because the current exception can no longer be read when the callback runs later.
    const AddressablesRequestError error{request->RequestId, request->Identifier, MessageOf(), std::current_exception(),
                                         errorCode};
    if (request->OnFailure) Later([request, error] { request->OnFailure(error); });
    // Both events are sent whichever stage failed, so a LOAD_ERROR also counts as a
    // DownloadFailure.
    Analytics::LogDownloadComplete(*request, errorCode);
    Analytics::LogAssetLoad(*request, errorCode);
    Analytics::LogException("LoadAsset", request->Identifier, request->Metadata);
}
