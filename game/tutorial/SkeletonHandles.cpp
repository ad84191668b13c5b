/*
 * Plays the character beside a tip: enabling it starts ComeIn, which raises Events after the
 * entrance, LineShown makes the label call for a tap, and Stop plays the exit.
 */
#include "game/tutorial/SkeletonHandles.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/foundation/constants/Animations.h"
#include "game/widgets/TextAnim.h"

COMPONENT(SkeletonHandles);

void SkeletonHandles::OnCreate() { Object().GetBelow<TextAnim>()->LineShown.Add(this, &SkeletonHandles::TapToContinue); }

// His own animation goes on from there to talking.
Task<> SkeletonHandles::ComeIn() {
    co_await NextFrame();
    co_await CharacterSkeleton->Play(Constants::ANIMATIONS::FTUE_KING_APPEAR, 0);
    // Stop may have come during the entrance, and Events would then announce one who is already
    // leaving.
    if (CharacterSkeleton->Current() == Constants::ANIMATIONS::FTUE_KING_DISAPPEAR) co_return;
    Events();
}

void SkeletonHandles::TapToContinue() {
    const Ref<SceneObject> label = Object().Find("TapToContinueText");  // only where a tap anywhere goes on
    // A second punch during the first would start from a changed scale.
    if (!label || IsMoving(label)) return;
    PunchScale(label, {-0.1f, -0.1f, 1}, 0.25, 2, 1, Ease::Linear).RealTime().Then([label] { label->SetScale(1); });
}

void SkeletonHandles::Stop() {
    TapToContinue();
    CharacterSkeleton->Play(Constants::ANIMATIONS::FTUE_KING_DISAPPEAR);
}
