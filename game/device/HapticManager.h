#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/Enum.h"

class IHapticsManager;

// What the player feels in the hand, unless they have switched it off.
namespace HapticManager {

ENUM(HapticType, Light, Medium, Heavy)

void TriggerHaptic(HapticType type);
// Grows in so many steps to an amplitude of at most 255. The duration is in seconds.
void PlayBuildUpBuzz(float duration, int steps, int maxAmplitude);
// For each stretch, its milliseconds and its amplitude.
void PlayMultipleBuzz(const std::vector<int64_t>& timings, const std::vector<int>& amplitudes);

// Whether the device can do any of it; without, the player is offered no switch.
bool isHapticsAllowed();
void SetIsHapticsAllowed(bool allowed);  // the answer while there is no device to ask

void Start(IHapticsManager* platform);  // null when it is gone

}
