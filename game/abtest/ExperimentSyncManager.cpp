/*
 * Runs one timer that waits, checks how old the last fetch is by the server's clock, and sets its
 * next wait by the result. A pause stops it; a resume asks the server for the time and sets it
 * anew.
 */
#include "game/abtest/ExperimentSyncManager.h"

#include "engine/device/LifecycleController.h"
#include "game/abtest/DeviceManager.h"
#include "game/abtest/NetworkService.h"
#include "game/abtest/PreferenceKeys.h"
#include "game/abtest/UserManager.h"

namespace ABTestSDK {

static constexpr int64_t FirstCheckMillis = 10'000, SyncPeriodMillis = 3'600'000, OfflineRetryMillis = 300'000;

ExperimentSyncManager::ExperimentSyncManager(const DeviceManager& deviceManager, NetworkService& network,
                                             UserManager& userManager)
    : deviceManager_(deviceManager), network_(network), userManager_(userManager) {
    // The listeners hold this object and aren't removed here, so it has to last as long as the
    // app.
    LifecycleController::OnPauseChanged.Add([this](bool isPaused) {
        if (isPaused)
            timer_.Stop();
        else
            Start(OnApplicationResume());
    });
    LifecycleController::OnQuit.Add([this] { timer_.Stop(); });
}

void ExperimentSyncManager::SyncExperiment() { SetRetryAfter(FirstCheckMillis); }

void ExperimentSyncManager::SetRetryAfter(int64_t delayMillis) {
    // The old timer stops first, so that only one runs.
    timer_.Stop();
    timer_ = Start(KeepChecking(delayMillis));
}

Task<> ExperimentSyncManager::KeepChecking(int64_t delayMillis) {
    while (true) {
        co_await RealSeconds(static_cast<double>(delayMillis) / 1000);
        delayMillis = Check();
    }
}

int64_t ExperimentSyncManager::Check() {
    const int64_t now = deviceManager_.ServerTimestamp;
    if (now < 1) return FirstCheckMillis;
    // With a fetch 20 minutes ago, 3'600'000 - 1'200'000 leaves 2'400'000: the next check comes in
    // 40 minutes.
    const int64_t left = SyncPeriodMillis - (now - userManager_.LastFetchTimestamp);
    if (left >= 0) return left;
    if (!deviceManager_.IsOnline) return OfflineRetryMillis;
    // Runs beside the timer, so the next hour counts from now and not from the answer.
    Start(Refresh(now));
    return SyncPeriodMillis;
}

// Also one that the service refused counts: the next comes an hour later.
Task<> ExperimentSyncManager::Refresh(int64_t now) {
    co_await userManager_.RefreshAllVariables();
    Stored::LastFetchTimestamp.Set(static_cast<float>(now));
    userManager_.LastFetchTimestamp = now;
}

Task<> ExperimentSyncManager::OnApplicationResume() {
    if (!deviceManager_.IsOnline) co_return SetRetryAfter(OfflineRetryMillis);
    // The time heard before the pause would be out of date, so the server is asked again.
    const int64_t now = co_await network_.GetCurrentServerTimeStamp();
    if (now < 1) co_return SetRetryAfter(FirstCheckMillis);
    const int64_t left = SyncPeriodMillis - (now - static_cast<int64_t>(Stored::LastFetchTimestamp.Get()));
    if (left >= 0) co_return SetRetryAfter(left);
    // The connection may have gone while the answer was awaited. Each way out of here sets the
    // timer, which the pause had stopped.
    if (!deviceManager_.IsOnline) co_return SetRetryAfter(OfflineRetryMillis);
    co_await userManager_.RefreshAllVariables();
    Stored::LastFetchTimestamp.Set(static_cast<float>(now));
    SetRetryAfter(SyncPeriodMillis);
}

}
