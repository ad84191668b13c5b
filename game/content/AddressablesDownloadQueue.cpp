/*
 * Holds waiting downloads in a sorted set and starts them while fewer than the limit run. Enqueue
 * and the end of each download both start ProcessQueueAsync, which moves items from waiting_ to
 * DownloadAsync, and that keeps their ids in active_ while they run. An id can thus be queued
 * again once its download is over.
 */
#include "game/content/AddressablesDownloadQueue.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/time/Running.h"
#include "engine/time/Wait.h"

AddressablesDownloadQueue::AddressablesDownloadQueue(int maxConcurrentDownloads)
    : maxConcurrentDownloads_(maxConcurrentDownloads) {
    // With a limit of 0 the loop in ProcessQueueAsync would never start anything.
    if (maxConcurrentDownloads < 1) throw std::invalid_argument("MaxConcurrentDownloads must be at least 1");
}

// Critical sorts before Low, then the earlier time wins. The id settles a tie in time, because a
// set takes two items that compare equal for one and would drop the second.
bool AddressablesDownloadQueue::QueueItem::operator<(const QueueItem& other) const {
    if (Priority != other.Priority) return Priority > other.Priority;
    return EnqueuedAt != other.EnqueuedAt ? EnqueuedAt < other.EnqueuedAt : RequestId < other.RequestId;
}

bool AddressablesDownloadQueue::Enqueue(const std::string& requestId, AddressablesRequestPriority priority,
                                        std::function<Task<>()> downloadAction) {
    if (requestId.empty()) throw std::invalid_argument("RequestId cannot be null or empty");
    if (!downloadAction) throw std::invalid_argument("downloadAction is missing");
    if (Contains(requestId)) return false;
    waiting_.insert({requestId, priority, std::move(downloadAction), DateTime::UtcNow()});
    Start(ProcessQueueAsync());
    return true;
}

bool AddressablesDownloadQueue::Dequeue(const std::string& requestId) {
    return std::erase_if(waiting_, [&](const QueueItem& item) { return item.RequestId == requestId; }) > 0;
}

bool AddressablesDownloadQueue::Contains(const std::string& requestId) const {
    return IsActive(requestId) || std::ranges::find(waiting_, requestId, &QueueItem::RequestId) != waiting_.end();
}

Task<> AddressablesDownloadQueue::ProcessQueueAsync() {
    co_await NextFrame();  // all that one frame asks for is sorted before any of it starts
    // The limit relies on DownloadAsync having put its id into active_ by the time the count is
    // checked again.
    while (!waiting_.empty() && ActiveDownloadCount() < maxConcurrentDownloads_)
        Start(DownloadAsync(std::move(waiting_.extract(waiting_.begin()).value())));
}

Task<> AddressablesDownloadQueue::DownloadAsync(QueueItem item) {
    active_.insert(item.RequestId);
    bool isSuccessful = false;
    try {
        OnDownloadStarted(item.RequestId);
        co_await item.DownloadAction();
        isSuccessful = true;
    } catch (...) {
        Log::Warn("The download {} failed: {}", item.RequestId, MessageOf());
    }
    // The slot must be free before the queue is processed again and before listeners hear of the
    // end, so that they can enqueue the same id anew.
    active_.erase(item.RequestId);
    Start(ProcessQueueAsync());
    OnDownloadCompleted(item.RequestId, isSuccessful);
}
