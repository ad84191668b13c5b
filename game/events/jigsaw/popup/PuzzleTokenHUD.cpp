#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/hud/WorldUnit.h"
#include "game/rewards/RewardController.h"

COMPONENT(PuzzleTokenHUD);

using namespace JigsawScreens;

void PuzzleTokenHUD::OnCreate() {
    if (JigsawEventController::Instance)
        Jigsaw().OnPuzzleTokensUpdate.Add(this, [this](int tokens) { count->SetText(std::to_string(tokens)); });
}

void PuzzleTokenHUD::OnEnable() {
    if (!JigsawEventController::Instance) return;
    icon->SetSprite(Jigsaw().GetDooberSprite());
    Jigsaw().UpdatePuzzleTokenUI();
}

// The two moves nearly cancel; what is left of them is the curve.
Task<> PuzzleTokenHUD::PuzzleToHUDBezierAnimation(Ref<SceneObject> piece) {
    AudioManager::Instance->Play_ScoreItemCenterClip();
    const Vector3 away = piece->WorldPosition() - icon->Object().WorldPosition();
    const float dx = away.x + 0.3f * WorldUnit, dy = away.y;
    ScaleTo(piece, 1.25f, 0.25).After(0.15).RealTime();
    ScaleTo(piece, 0.6f, 0.8625).After(0.35).RealTime();
    MoveBy(piece, InWorld(Vector3{-6 * dx, 0.5f * dy, 0}), 0.8475, Ease::InOutBack.With(0.45f)).After(0.25).RealTime();
    co_await MoveBy(piece, InWorld(Vector3{5 * dx, -1.5f * dy, 0}), 0.8625, Ease::InOutBack.With(0.35f)).After(0.25).RealTime();
    Hide(piece);
    RewardController::PunchScaleAnimForRewardCollect(Object());
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    effect->Play();
}
