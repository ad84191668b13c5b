#include "game/events/davi/AffectionNodeUI.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

COMPONENT(AffectionNodeUI);

static constexpr int Vibrato = 6;
static constexpr float Elasticity = 0.5f;

void AffectionNodeUI::SetLevelNumber(int level) {
    levelNumber = level;
    levelNumberText->SetText(std::to_string(level));
}

void AffectionNodeUI::SetUpcoming(bool isUpcoming) { upcomingIndicator->SetActive(isUpcoming); }

void AffectionNodeUI::RefreshVisual(int upcomingLevelNumber, int previousLevelNumber) {
    normalFrame->Object().SetActive(!isCheckpoint);
    checkpointFrame->Object().SetActive(isCheckpoint);
    prevLevelIndicator->SetActive(levelNumber == previousLevelNumber);
    SetLockedAppearance(upcomingLevelNumber < levelNumber);
}

void AffectionNodeUI::SetLockedAppearance(bool isLocked) {
    normalFrame->SetSprite(isLocked ? "puzzle/day_locked" : "puzzle/day");
    checkpointFrame->SetSprite(isLocked ? "puzzle/safe_day_locked" : "puzzle/safe_day");
}

void AffectionNodeUI::PlayPawHoverEffect() {
    StopPawHoverEffect();
    pawOriginalLocalPos = prevLevelIndicator->Position();
    hasPawHover = true;
    MoveTo(prevLevelIndicator, {Keep, pawOriginalLocalPos.y + 10}, 0.6, Ease::InOutSine).BackAndForth();
}

void AffectionNodeUI::StopPawHoverEffect() {
    if (!prevLevelIndicator) return;
    if (!std::exchange(hasPawHover, false)) return Finish(prevLevelIndicator);
    Stop(prevLevelIndicator);
    prevLevelIndicator->SetPosition(pawOriginalLocalPos);
}

void AffectionNodeUI::PlayPawJumpEffect() { PunchMove(prevLevelIndicator, {0, 30, 0}, 0.4, Vibrato, Elasticity); }

void AffectionNodeUI::PlayNodeScaleAnimation() {
    Finish(&Object());  // hearts land faster than it swings out
    PunchScale(Object(), {0.15f, 0.15f, 0.15f}, 0.3, Vibrato, Elasticity);
}

void AffectionNodeUI::PlayHeartHitEffect() { heartHitParticle->SetActive(true); }
