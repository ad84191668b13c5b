/*
 * Sends the event files to the service, one request for each, oldest first. A pass waits for its
 * gate, writes the batches still in memory, lists the files and goes through them: TakeFile builds
 * the request and marks the file, and ReleaseFile deletes it after success or leaves it for a
 * later pass. Work on the files runs on a worker under diskLock_. That lock isn't held during the
 * request, when filesInUpload_ protects the file instead.
 */
#include "game/analytics/sdk/EventFileManager.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/time/Workers.h"
#include "game/analytics/sdk/DeviceManager.h"
#include "game/analytics/sdk/FileSystemManager.h"
#include "game/analytics/sdk/NetworkService.h"

namespace HM::Tessary {

static constexpr double SecondsToWaitForAnotherPass = 0.5;

// A batch goes under the id of its first event; without one it can't go.
static std::optional<std::string> RequestBody(std::vector<Json> events) {
    if (events.front()["batchId"].TextView().empty()) return {};
    // The id is copied before the events are moved away. The list must not be empty, as its first
    // event is read unchecked.
    Json body = Json::Object({{"batchId", events.front()["batchId"]}});
    body.Set("events", Json::List(std::move(events)));
    return body.Text();
}

Task<> EventFileManager::SendEventsToServer(bool ShouldCheckInternet, Cancel cancellationToken) {
    return UploadPass(&sendEventSemaphore_, ShouldCheckInternet, std::move(cancellationToken));
}

// A second gate lets this pass run beside the other one; filesInUpload_ keeps the two from sending
// the same file at once.
Task<> EventFileManager::SendEventsToServerAsync() { return UploadPass(&sendEventAsyncSemaphore_, false, {}); }

Task<> EventFileManager::SendPriorityEventToServer(EventBaseParams event) {
    if (auto body = RequestBody({ToDocument(event, JsonNames::CamelCase)})) co_await network_.SendEvents(std::move(*body));
}

// What falls due during one pass is sent by the next.
Task<> EventFileManager::UploadWhileDue() {
    while (isUploadDue_.exchange(false)) {
        firstEventTimestamp_.reset();
        co_await SendEventsToServer(false, {});
    }
}

Task<> EventFileManager::UploadPass(Gate* oneAtATime, bool shouldCheckInternet, Cancel cancel) {
    // Held until this coroutine ends. A caller that can't enter within half a second gives up and
    // leaves the files to other passes.
    const std::optional<Gate::Pass> pass = co_await Within(SecondsToWaitForAnotherPass, oneAtATime->Enter());
    if (!pass || eventFilePath_.empty()) co_return;
    if (!deviceManager_.IsOnline) {
        if (!shouldCheckInternet) co_return;
        if (!co_await network_.CheckInternetConnection()) co_return;
    }

    const std::vector<std::string> paths = co_await OnWorker([this] {
        WriteHanded();
        return FileSystemManager::GetAllFilePaths(eventFilePath_);
    });
    for (const std::string& path : paths) {
        if (cancel.IsAsked()) co_return;
        co_await UploadFile(path, path == paths.back(), cancel);
    }
    firstEventTimestamp_.reset();
}

Task<> EventFileManager::UploadFile(std::string path, bool isNewest, Cancel cancel) {
    std::optional<std::string> body = co_await OnWorker([this, path, isNewest] { return TakeFile(path, isNewest); });
    if (!body) co_return;
    bool isDelivered = false;
    if (!cancel.IsAsked()) isDelivered = (co_await network_.SendEvents(std::move(*body))).IsSuccess;
    // Needed after a cancel or a failed request too: while the file is marked, no pass would take
    // it again.
    co_await OnWorker([this, path, isDelivered] { ReleaseFile(path, isDelivered); });
}

// Gives the request for a file, which stays as it is until it is released. Nothing when there is nothing to send now.
std::optional<std::string> EventFileManager::TakeFile(const std::string& path, bool isNewest) try {
    std::lock_guard lock(diskLock_);
    if (filesInUpload_.contains(path)) return {};
    // After a failed upload the file may grow again; what is added then gets another batch id.
    if (isNewest) ResetBatchId();
    std::vector<Json> events = FileSystemManager::ReadObjectsFromBinaryFile(path);
    if (events.empty()) {
        FileSystemManager::DeleteFile(path);
        return {};
    }
    std::optional<std::string> body = RequestBody(std::move(events));
    // From here on WriteBatch adds nothing to this file. An event added during the request would
    // be deleted with it, unsent.
    if (body) filesInUpload_.insert(path);
    return body;
} catch (const FileError&) {
    return {};  // the next pass tries again
}

void EventFileManager::ReleaseFile(const std::string& path, bool isDelivered) {
    std::lock_guard lock(diskLock_);
    if (isDelivered) FileSystemManager::DeleteFile(path);
    filesInUpload_.erase(path);
}

}
