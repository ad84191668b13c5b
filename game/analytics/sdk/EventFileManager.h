#pragma once

#include <atomic>
#include <mutex>
#include <set>

#include "engine/data/DateTime.h"
#include "engine/time/Wait.h"
#include "game/analytics/sdk/EventParams.h"

namespace HM::Tessary {

class DeviceManager;
class NetworkService;

// Keeps events in files until the service has them. A file is deleted only after the service has said so; when that answer is
// lost the file goes again, and the service knows its events by their ids.
class EventFileManager {
public:
    EventFileManager(NetworkService& network, const DeviceManager& deviceManager);

    void Initialize();  // events that are stored before this are dropped

    // ---- Storing: EventFileManager.cpp ----
    // Writes them on another thread. A priority event starts an upload, and so do three minutes without one.
    Task<> StoreEvents(std::vector<EventLogDetails> eventLogs);
    // For an app that may not see another frame: returns when these and all before them are written. From any thread.
    void StoreEventsNow(std::vector<EventLogDetails> eventLogs);

    // ---- Uploading: EventFileManager.Upload.cpp ----
    // One request for each file, oldest first. Offline it ends at once, unless it is to check that for itself.
    Task<> SendEventsToServer(bool ShouldCheckInternet, Cancel cancellationToken);
    Task<> SendEventsToServerAsync();  // the same beside it, never checking and never cancelled
    // Past the files: when it fails, the event is lost.
    Task<> SendPriorityEventToServer(EventBaseParams event);

private:
    void Hand(std::vector<EventLogDetails> eventLogs);
    void WriteHanded();
    void WriteBatch(std::vector<EventBaseParams>& batch);
    bool AppendTo(const std::string& path, std::vector<EventBaseParams>& batch);
    void ResetBatchId();

    Task<> UploadWhileDue();
    Task<> UploadPass(Gate* oneAtATime, bool shouldCheckInternet, Cancel cancel);
    Task<> UploadFile(std::string path, bool isNewest, Cancel cancel);
    std::optional<std::string> TakeFile(const std::string& path, bool isNewest);
    void ReleaseFile(const std::string& path, bool isDelivered);

    NetworkService& network_;
    const DeviceManager& deviceManager_;
    std::string eventFilePath_;
    std::string deviceUniqueIdentifier_;

    std::optional<DateTime> firstEventTimestamp_;  // of those stored since the last upload
    std::atomic<bool> isUploadDue_ = false;
    Running dueUploads_;
    Gate sendEventSemaphore_, sendEventAsyncSemaphore_;

    // Batches on their way to the disk, in order. The frame takes only this lock, which nobody holds for long.
    std::mutex handedLock_;
    std::vector<std::vector<EventLogDetails>> handed_;

    // Held while files are worked on. A thread that crashes there still has to write its last words.
    std::recursive_mutex diskLock_;
    std::string currentBatchId_;
    std::set<std::string> filesInUpload_;  // nothing is added to these
};

}
