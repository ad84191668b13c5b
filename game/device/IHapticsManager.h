#pragma once

#include "game/device/HapticManager.h"

// How one kind of device carries out what HapticManager is asked for.
class IHapticsManager {
public:
    virtual ~IHapticsManager() = default;

    bool IsHapticsAllowed = true;

    virtual void TriggerHaptic(HapticManager::HapticType type) = 0;
    virtual void PlayBuildUpBuzz(float duration, int steps, int maxAmplitude) = 0;
    virtual void PlayMultipleBuzz(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes) = 0;
};
