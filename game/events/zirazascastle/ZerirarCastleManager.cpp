#include "game/events/zirazascastle/ZerirarCastleManager.h"

#include <fmt/format.h>

#include "engine/motion/Sequence.h"
#include "engine/ui/Text.h"
#include "game/areas/CameraHandler.h"
#include "game/device/AudioManager.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastlePlatformManager.h"
#include "game/foundation/constants/Size.h"
#include "game/foundation/constants/Time.h"

using namespace Constants::Size;

COMPONENT(ZerirarCastleManager, OnTapAnywhere);

namespace {

void Write(Text& label, int value, int of) { label.SetText(fmt::format("{}/{}", value, of)); }

Tween Count(Ref<Text> label, int from, int to, int of, double seconds, Ease ease) {
    return CountTo(label, from, to, seconds, [=](double value) { Write(*label, static_cast<int>(value), of); }, ease);
}

// The label swells while it counts, and snaps back with a sparkle.
void Tick(SceneObject& label, Ref<SceneObject> effect, const Tween& count, double pause) {
    const Vector3 base = label.Scale();
    Sequence()
        .Append(ScaleTo(label, base * 1.3f, 0.2))
        .Append(ScaleTo(label, base * 1.2f, 0.1))
        .Append(count)
        .Gap(pause)
        .Append(ScaleTo(label, base * 0.8f, 0.2))
        .Call([effect] {
            effect->SetActive(true);
            AudioManager::Instance->PlaySparklePopSound();
        })
        .Append(ScaleTo(label, base, 0.1))
        .Gap(Constants::Time::ZERIRAR_CASTLE_SCORE_TEXT_EFX_DURATION - 0.1)
        .Call([effect] { effect->SetActive(false); });
}

}

void ZerirarCastleManager::OnCreate() { Instance = this; }

void ZerirarCastleManager::OnEnable() {
    if (const auto& controller = ZerirarCastleEventController::Instance) TimerHandler(controller->GetTimerText());
    if (CameraManager::Instance) CameraManager::Instance->SetFOVForZerirarCastlePopup();
}

void ZerirarCastleManager::OnDisable() {
    if (CameraManager::Instance) CameraManager::Instance->ResetFOV();
}

void ZerirarCastleManager::SetupCastleCurrentState(int newPlayersCount, bool hasUserComeAfterLevelPlay) {
    TapToContinue->SetActive(false);
    UpdateProgressData();
    ZerirarCastlePlatformManager::Instance->SetupCastlePlatformsAndPlayers(Climb().CurrentPlatform, newPlayersCount,
                                                                           hasUserComeAfterLevelPlay);
}

void ZerirarCastleManager::UpdateProgressData() {
    Write(*ParticipantsText, Climb().CurrentEventRemainingParticipantsCount, ZERIRAR_CASTLE_PARTICIPANTS);
    Write(*LevelsProgressText, Climb().CurrentPlatform, ZERIRAR_CASTLE_LEVELS_TO_WIN);
}

void ZerirarCastleManager::TimerHandler(const std::string& text) { TimerText->SetText(text); }

void ZerirarCastleManager::AnimateUserLevelProgress(int platform) {
    Tick(LevelsProgressText->Object(), LevelsProgressTextEfx,
         Count(LevelsProgressText, platform - 1, platform, ZERIRAR_CASTLE_LEVELS_TO_WIN, 0.6, Ease::Linear), 0.2);
}

void ZerirarCastleManager::AnimateRemainingParticipants(int previous) {
    const int remaining = Climb().CurrentEventRemainingParticipantsCount;
    Tick(ParticipantsText->Object(), ParticipantsTextEfx,
         Count(ParticipantsText, previous, remaining, ZERIRAR_CASTLE_PARTICIPANTS, 0.8, Ease::OutQuint), 0.1);
}

// A platform's tip leaves at any touch by itself.
void ZerirarCastleManager::OnTapAnywhere() {
    if (!TapToContinue->IsActive()) return;
    AudioManager::Instance->OnButtonClick();
    ZerirarCastleEventScreens::Instance->CloseMainEventScreenPopup();
}
