#pragma once

#include <cstdint>

#include "engine/time/Running.h"

namespace ABTestSDK {

class DeviceManager;
class NetworkService;
class UserManager;

// Refreshes the held variables about once an hour of the server's time, so that a change reaches an app that is never closed.
// It rests while the app is in the background.
class ExperimentSyncManager {
public:
    ExperimentSyncManager(const DeviceManager& deviceManager, NetworkService& network, UserManager& userManager);

    void SyncExperiment();

private:
    void SetRetryAfter(int64_t delayMillis);
    Task<> KeepChecking(int64_t delayMillis);
    int64_t Check();  // gives the time until the next one
    Task<> Refresh(int64_t now);
    Task<> OnApplicationResume();

    const DeviceManager& deviceManager_;
    NetworkService& network_;
    UserManager& userManager_;
    Running timer_;
};

}
