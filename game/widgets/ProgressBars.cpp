/*
 * Turns progress into what an Image shows: a fill that is set at once or runs to its target, the
 * picture of the stage reached, or a level that OnFrame moves along an ease.
 */
#include "game/widgets/ProgressBars.h"

#include "engine/data/Log.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

COMPONENT(RadialProgressBar, UpdateFillPercentage, StartFillAnimation);
COMPONENT(StaticProgressBarUpdater, UpdateProgress);
COMPONENT(HeartProgressLoop01_Eased, Play, ResetAnimation, Stop);

void RadialProgressBar::UpdateFillPercentage(float fillPercentage) { Get<Image>()->SetAmount(fillPercentage); }

void RadialProgressBar::StartFillAnimation(float targetFill) {
    const Ref<Image> ring = Get<Image>();
    targetFill = std::clamp(targetFill, 0.0f, 1.0f);
    Stop(ring);
    // The distance serves as the number of seconds, so the pace stays the same: from 0.25 to 1
    // takes 0.75 s.
    FillTo(ring, targetFill, std::abs(targetFill - ring->Amount()), Ease::Linear);
}

void StaticProgressBarUpdater::UpdateProgress(float progress) {
    // The stages may stand in any order. With 0, 0.5 and 1, a progress of 0.7 picks 0.5; of equal
    // stages the first wins.
    const ProgressSprite* reached = nullptr;
    for (const ProgressSprite& stage : progressSpriteMap.Get())
        if (stage.progress <= progress && (!reached || stage.progress > reached->progress)) reached = &stage;
    if (!reached) return;
    Get<Image>()->SetSprite(reached->progressSprite);
    Log::Info("Updating sprite to progress: {}", reached->progress);
}

void HeartProgressLoop01_Eased::Play() {
    time_ = 0;
    playing_ = true;
}

void HeartProgressLoop01_Eased::OnFrame() {
    if (!playing_) return;
    time_ += Clock::Delta();
    // A duration of zero gives 1 at once, without a division. The last step is exactly 1, however
    // late the frame comes.
    const float part = time_ < duration ? time_ / duration : 1;
    Get<Image>()->SetAmount(Lerp(startFill, endFill, std::clamp(ease.Get()(part), 0.0f, 1.0f)));
    if (part < 1) return;
    time_ = 0;
    playing_ = loop;
}
