#pragma once

#include <functional>
#include <string>

#include "engine/time/Task.h"

// For events whose screens are downloaded under a label: how the home screen waits for them, and how the player does.
namespace DownloadGate {

// ---- When the home screen opens ----

// Keeps the game busy (ProcessConfig::IsDownloading) while it is set, and no longer than it lives. Several events can hold one.
class InputBlock {
public:
    InputBlock() = default;
    InputBlock(const InputBlock&) = delete;
    ~InputBlock() { Set(false); }

    void Set(bool isBlocked);

private:
    bool isSet_ = false;
};

inline constexpr double DashboardResolveTimeoutSeconds = 15;

bool AreDashboardEventsReady();
// Until the home screen has its events and EventDownloadManager has finished with the label, if one is named, whether that went
// well or not; or until the time-out, in real time.
Task<> UntilResolved(std::string label = "");

// ---- When the player asks for what isn't on the device ----

struct Download {
    std::function<bool()> IsThere;
    std::function<Task<>(std::function<void(float)> onProgress)> Fetch;  // goes on when the player stops waiting
    std::string Tag;                                                     // of its failures
};

// Shows the download with its progress, or that there is no connection, and lets the player try again as often as they like.
// Ends when all its popups have closed: true when the content is there, false when the player gave up.
Task<bool> Pass(Download download);

}
