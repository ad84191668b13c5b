/*
 * Pairs each cue of the race with a sound of AudioManager and, for all but the opponent's tick, a
 * haptic. Play runs both and logs what they throw, so that a failing sound doesn't reach the code
 * that asked for it.
 */
#include "game/events/trainrace/TrainRaceFeedback.h"

#include <optional>

#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"

namespace TrainRaceFeedback {

using enum HapticManager::HapticType;

// The haptic comes first and needs no AudioManager; without an instance only the sound is left
// out. The cue is the caller's __func__, so a failure is logged as, say,
// "TrainRaceFeedback.PlayStageWin".
static void Play(const std::string& cue, std::optional<HapticManager::HapticType> haptic, void (AudioManager::*sound)()) try {
    if (haptic) HapticManager::TriggerHaptic(*haptic);
    if (AudioManager::Instance) (AudioManager::Instance.Get()->*sound)();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceFeedback." + cue);
}

void PlayTicketEarned() { Play(__func__, Medium, &AudioManager::Play_StarCollectClip); }
void PlayOpponentTick() { Play(__func__, {}, &AudioManager::PlayPopSound); }
void PlayStageWin() { Play(__func__, Medium, &AudioManager::PlayWinPopupSound); }
void PlayAllStagesWin() { Play(__func__, Heavy, &AudioManager::PlayCelebration); }
void PlayChestHit() { Play(__func__, Medium, &AudioManager::PlayPopSound); }
void PlayStageLoss() { Play(__func__, Heavy, &AudioManager::Play_GameOverClip); }
void PlayCooldownReady() { Play(__func__, Light, &AudioManager::PlayDooberPoppingSound); }

}
