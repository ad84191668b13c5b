#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/scene/Event.h"
#include "engine/time/Task.h"
#include "game/content/AddressablesRequest.h"

// Lets only so many downloads run at once: the most urgent first, and among equals the one that came first.
class AddressablesDownloadQueue : public Referable {
public:
    explicit AddressablesDownloadQueue(int maxConcurrentDownloads);
    ~AddressablesDownloadQueue() override = default;

    // It starts in the next frame at the earliest. False when this id is waiting or running already.
    bool Enqueue(const std::string& requestId, AddressablesRequestPriority priority, std::function<Task<>()> downloadAction);
    Event<std::string> OnDownloadStarted;
    Event<std::string, bool> OnDownloadCompleted;  // false: it threw

    // What runs is never interrupted.
    bool Dequeue(const std::string& requestId);
    void ClearPending() { waiting_.clear(); }

    bool Contains(const std::string& requestId) const;
    bool IsActive(const std::string& requestId) const { return active_.contains(requestId); }
    int ActiveDownloadCount() const { return static_cast<int>(active_.size()); }
    int QueuedRequestCount() const { return static_cast<int>(waiting_.size()); }
    int TotalRequestCount() const { return ActiveDownloadCount() + QueuedRequestCount(); }

private:
    struct QueueItem {
        std::string RequestId;
        AddressablesRequestPriority Priority;
        std::function<Task<>()> DownloadAction;
        DateTime EnqueuedAt;

        bool operator<(const QueueItem& other) const;  // starts before it
    };

    Task<> ProcessQueueAsync();
    Task<> DownloadAsync(QueueItem item);

    int maxConcurrentDownloads_;
    std::set<QueueItem> waiting_;
    std::set<std::string> active_;
};
