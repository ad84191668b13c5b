/*
 * Turns requests for taps, ramps and patterns into vibrations. A request first has to win its turn
 * in TakeTurn, which spaces them out; then CanVibrate chooses between a full waveform and a plain
 * buzz of the same length. OnCreate hands the object to HapticManager, and an exception from one
 * of the three requests ends as a report, not in the caller.
 */
#include <cmath>
#include <numeric>

#include "engine/device/Vibrator.h"
#include "engine/time/Clock.h"
#include "game/device/DeviceFailure.h"
#include "game/device/IHapticsManager.h"
#include "game/foundation/Persist.h"

using HapticManager::HapticType;

// Drives a vibrator whose strength can be set. It lives as long as the app.
class AndroidHapticsManager : public Component, public IHapticsManager {
public:
    static inline Ref<AndroidHapticsManager> Instance;

    void TriggerHaptic(HapticType type) override;
    void PlayBuildUpBuzz(float duration, int steps, int maxAmplitude) override;
    void PlayMultipleBuzz(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) override;

private:
    static constexpr double vibrateCooldown = 0.08;

    void OnCreate() override;
    void OnDestroy() override;
    bool TakeTurn();

    double lastVibrateTime = 0;
    // True only for the one that Persist kept, so that a surplus one, destroyed in OnCreate,
    // doesn't take the running one away from HapticManager as it goes.
    bool isInUse = false;
};
COMPONENT(AndroidHapticsManager);

void AndroidHapticsManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    IsHapticsAllowed = Vibrator::TheDevice().HasAmplitudeControl;
    isInUse = true;
    HapticManager::Start(this);
}

void AndroidHapticsManager::OnDestroy() {
    if (isInUse) HapticManager::Start(nullptr);
}

// What follows too closely on the last is dropped: the hand would feel one long buzz.
bool AndroidHapticsManager::TakeTurn() {
    // A dropped request leaves the time as it was, so a quick series still comes through in part:
    // of calls at 1.00, 1.05 and 1.10 only the middle one is lost.
    if (!IsHapticsAllowed || Clock::Now() - lastVibrateTime < vibrateCooldown) return false;
    lastVibrateTime = Clock::Now();
    return Vibrator::TheDevice().HasAmplitudeControl;
}

// Otherwise the device is only told for how long, and decides the rest by itself.
static bool CanVibrate() {
    const Vibrator::State& device = Vibrator::TheDevice();
    return device.IsVibrateAllowed && !device.IsDndOn && !device.IsSilentModeOn;
}

static Vibrator::Stretch TapOf(HapticType type) {
    switch (type) {
        case HapticType::Light: return {30, 60};
        case HapticType::Medium: return {50, 120};
        case HapticType::Heavy: return {80, 255};
        default: return {30, 255};
    }
}

void AndroidHapticsManager::TriggerHaptic(HapticType type) try {
    if (!TakeTurn()) return;
    if (!CanVibrate()) return Vibrator::Buzz(TapOf(type).Milliseconds);
    Vibrator::Play({TapOf(type)});
} catch (...) {
    ReportDeviceFailure("TriggerHaptic", TimeIn::Family);
}

void AndroidHapticsManager::PlayBuildUpBuzz(float duration, int steps, int maxAmplitude) try {
    if (!TakeTurn()) return;
    if (!CanVibrate()) return Vibrator::Buzz(int64_t(duration * 1000));
    constexpr int weakest = 50;
    Vibrator::Waveform waveform = {{0, 0}};
    // One second in 4 steps up to 250 gives stretches of 250 ms at 100, 150, 200 and 250. Lengths
    // are cut to whole milliseconds, so 3 steps last 999 in all.
    for (int i = 1; i <= steps; ++i)
        waveform.push_back(
            {int64_t(duration / float(steps) * 1000), int(std::nearbyint(weakest + double(maxAmplitude - weakest) * i / steps))});
    Vibrator::Play(waveform);
} catch (...) {
    ReportDeviceFailure("PlayBuildUpBuzz", TimeIn::Family);
}

void AndroidHapticsManager::PlayMultipleBuzz(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) try {
    if (!TakeTurn()) return;
    if (!CanVibrate()) return Vibrator::Buzz(std::reduce(timings.begin(), timings.end()));
    // The catch below reports this; nothing buzzes then, but the turn is spent. The plain buzz
    // above needs only the sum of the timings and doesn't compare the sizes.
    if (timings.size() != amplitudes.size()) throw std::invalid_argument("Each timing needs its amplitude.");
    Vibrator::Waveform waveform;
    for (size_t i = 0; i < timings.size(); ++i) waveform.push_back({timings[i], amplitudes[i]});
    Vibrator::Play(waveform);
} catch (...) {
    ReportDeviceFailure("PlayMultipleBuzz", TimeIn::Family);
}
