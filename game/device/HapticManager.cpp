/*
 * Passes vibration requests to the platform's haptics object, given once through Start. Until
 * then, or while the player's switch is off, requests are dropped silently. Exceptions are caught
 * and reported, so a failing vibration doesn't disturb its caller.
 */
#include "game/device/HapticManager.h"

#include "engine/data/Preferences.h"
#include "game/device/DeviceFailure.h"
#include "game/device/IHapticsManager.h"
#include "game/foundation/constants/PreferenceKeys.h"

namespace HapticManager {

static IHapticsManager* hapticsManager = nullptr;
static bool _isHapticsAllowed = false;

// A player who never touched the switch counts as wanting haptics, as the default is 1.
static bool IsWanted() { return hapticsManager && Preferences::GetInt(Constants::PlayerPrefsKeys::IS_HAPTICS_ON, 1) != 0; }

void TriggerHaptic(HapticType type) try {
    if (IsWanted()) hapticsManager->TriggerHaptic(type);
} catch (...) {
    ReportDeviceFailure("HapticManager.TriggerHaptic", TimeIn::Family);
}

void PlayBuildUpBuzz(float duration, int steps, int maxAmplitude) try {
    if (IsWanted()) hapticsManager->PlayBuildUpBuzz(duration, steps, maxAmplitude);
} catch (...) {
    ReportDeviceFailure("HapticManager.PlayBuildUpBuzz", TimeIn::Family);
}

void PlayMultipleBuzz(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) try {
    if (IsWanted()) hapticsManager->PlayMultipleBuzz(timings, amplitudes);
} catch (...) {
    ReportDeviceFailure("HapticManager.PlayMultipleBuzz", TimeIn::Family);
}

// The platform's own flag counts as soon as there is one; before that the stored value does.
bool isHapticsAllowed() { return hapticsManager ? hapticsManager->IsHapticsAllowed : _isHapticsAllowed; }
void SetIsHapticsAllowed(bool allowed) { _isHapticsAllowed = allowed; }

void Start(IHapticsManager* platform) { hapticsManager = platform; }

}
