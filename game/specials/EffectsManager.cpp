#include "game/specials/EffectsManager.h"

#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"

void EffectsManager::PlayWrongMoveEffects() {
    AudioManager::Instance->Play_CardNonMatchClip();
    HapticManager::PlayMultipleBuzz({0, 20, 20, 20}, {0, 120, 0, 120});
}
