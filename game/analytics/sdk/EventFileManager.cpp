/*
 * Puts batches of events on disk, in files named by a timestamp, and decides when an upload is
 * due. Hand leaves a batch in handed_ under a short lock; WriteHanded takes all that wait there
 * and writes them under diskLock_, on a worker or, for StoreEventsNow, on the calling thread. A
 * batch goes into the newest file while that has room and isn't being uploaded, otherwise into a
 * new one.
 */
#include "game/analytics/sdk/EventFileManager.h"

#include <fmt/format.h>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/time/Workers.h"
#include "game/analytics/sdk/Constants.h"
#include "game/analytics/sdk/FileSystemManager.h"
#include "game/foundation/sdk/UniqueId.h"

namespace HM::Tessary {

using namespace FileSystemManager;

static constexpr uintmax_t FullFileSize = 102'400;  // each batch writes its whole file anew
static constexpr double MinutesBetweenUploads = 3;

EventFileManager::EventFileManager(NetworkService& network, const DeviceManager& deviceManager)
    : network_(network), deviceManager_(deviceManager) {}

void EventFileManager::Initialize() {
    if (!eventFilePath_.empty()) return;  // other threads are using it
    eventFilePath_ = Constants::File::EventsFolder;
    deviceUniqueIdentifier_ = Device::Facts().Id;
}

Task<> EventFileManager::StoreEvents(std::vector<EventLogDetails> eventLogs) {
    if (eventFilePath_.empty()) co_return;
    if (!firstEventTimestamp_) firstEventTimestamp_ = DateTime::UtcNow();
    Hand(std::move(eventLogs));
    co_await OnWorker([this] { WriteHanded(); });

    // The age is looked at only when events are stored. With the first at 12:00:00, a store at
    // 12:02:58 changes nothing and one at 12:03:00 makes an upload due.
    if (firstEventTimestamp_ && (DateTime::UtcNow() - *firstEventTimestamp_).TotalMinutes() >= MinutesBetweenUploads)
        isUploadDue_ = true;
    // An UploadWhileDue that is still running sees the flag itself, so no second one is started.
    if (isUploadDue_ && !dueUploads_) dueUploads_ = Start(UploadWhileDue());
}

void EventFileManager::StoreEventsNow(std::vector<EventLogDetails> eventLogs) {
    if (eventFilePath_.empty()) return;
    Hand(std::move(eventLogs));
    WriteHanded();
}

void EventFileManager::Hand(std::vector<EventLogDetails> eventLogs) {
    if (eventLogs.empty()) return;
    const bool hasPriority = std::ranges::any_of(eventLogs, &EventLogDetails::isPriority);
    std::lock_guard lock(handedLock_);
    handed_.push_back(std::move(eventLogs));
    if (hasPriority) isUploadDue_ = true;
}

void EventFileManager::WriteHanded() {
    // The disk lock comes first: if the batches were taken before it, two threads could write
    // theirs in the wrong order.
    std::lock_guard disk(diskLock_);
    std::unique_lock lock(handedLock_);
    std::vector<std::vector<EventLogDetails>> batches = std::exchange(handed_, {});
    // Released before the slow writing, so that Hand needn't wait for the disk.
    lock.unlock();

    for (std::vector<EventLogDetails>& eventLogs : batches) try {
            std::vector<EventBaseParams> batch;
            for (EventLogDetails& log : eventLogs) batch.push_back(std::move(log.eventParams));
            WriteBatch(batch);
        } catch (const std::exception& error) {
            Log::Error("Events Exception in ProcessEvents: {}", error.what());
        }
}

void EventFileManager::WriteBatch(std::vector<EventBaseParams>& batch) {
    if (!Files::HasRoomFor(0)) return;  // they are lost, as on a full disk
    const std::optional<FileInfo> newest = GetLatestCreatedFileInfo(eventFilePath_);
    // A file of exactly 102,400 bytes still takes a batch, so a file can end up larger than the
    // limit.
    const bool hasRoom = newest && newest->Size <= FullFileSize && !filesInUpload_.contains(newest->Path);
    if (hasRoom && AppendTo(newest->Path, batch)) return;

    // The new file must be the newest, also within one millisecond and after the clock was turned back.
    int64_t timestamp = DateTime::UtcNow().ToUnixMilliseconds();
    // With a newest file of 5000 and a clock at 4200, the new one becomes 5001.
    if (newest) timestamp = std::max(timestamp, GetTimestampFromFileName(newest->Path) + 1);
    ResetBatchId();
    AppendTo(fmt::format("{}/{}.dat", eventFilePath_, timestamp), batch);
}

bool EventFileManager::AppendTo(const std::string& path, std::vector<EventBaseParams>& batch) {
    if (currentBatchId_.empty()) ResetBatchId();
    for (EventBaseParams& event : batch) event.batchId = currentBatchId_;
    return AppendObjectsToBinaryFile(path, batch);
}

void EventFileManager::ResetBatchId() { currentBatchId_ = NewUniqueId(deviceUniqueIdentifier_); }

}
