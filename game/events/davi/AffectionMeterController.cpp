#include "game/events/davi/AffectionMeterController.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/ui/ProgressBar.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/AffectionNodeUI.h"
#include "game/events/davi/PuzzleDay.h"

COMPONENT(AffectionMeterController);

using enum AffectionMeterType;

static const List<float> DEFAULT_THRESHOLDS{0, 0.114f, 0.291f, 0.514f};
static constexpr int MiddleNode = 2;

// ---- The days ----

void AffectionMeterController::Initialize() try {
    currentlevelnum = Davi::Progress().CurrentStreak;
    if (nodes.Count() != NodeCount) return;
    checkpointLevels = ExperimentHelper::GetDaviCheckpointLevels();
    if (heartOriginalScales.empty())
        for (const Ref<SceneObject> heart : heartObjects) heartOriginalScales.Add(heart->Scale());
    UpdateMeter();
} catch (...) {
    AnalyticsSDK::LogException("AffectionMeterController.Initialize");
}

void AffectionMeterController::OnLevelCompleted() {
    currentlevelnum++;
    UpdateMeter();
}

void AffectionMeterController::UpdateMeter() try {
    const AffectionMeterType type = meterType;
    const int focus = type == PostLevelPopup ? currentlevelnum : currentlevelnum + 1;
    int level = std::max(focus - MiddleNode, 1);
    for (const Ref<AffectionNodeUI> node : nodes) {
        node->SetLevelNumber(level);
        node->SetCheckpoint(IsCheckpoint(level));
        node->SetUpcoming(type == LevelPopup && level == focus);
        switch (type) {
            case LevelPopup: node->SetPreLevelProgressState(focus); break;
            case LoopBackPopup: node->SetProgressState(focus); break;
            case PostLevelPopup: node->SetPostLevelProgressState(focus); break;
        }
        level++;
    }
    if (type == LevelPopup) {
        NodeOf(focus)->PlayPawHoverEffect();
        return UpdateSliderStatic(focus);
    }
    SetLoopBounds(focus);
    if (type == PostLevelPopup) return PrepareHeartSyncedFill();
    levelProgressSlider->SetShare(loopMaxFill);
    loopMaxFill > loopMinFill ? StartLoopAnimation() : StopLoopAnimation();
} catch (...) {
    AnalyticsSDK::LogException("AffectionMeterController.UpdateMeter");
}

int AffectionMeterController::GetEndNodeIndex(int level) { return std::clamp(level - 1, 0, MiddleNode); }

int AffectionMeterController::GetTargetNodeIndex(int level) const {
    for (int index = 0; index < nodes.Count(); index++)
        if (nodes[index]->LevelNumber() == level) return index;
    return GetEndNodeIndex(level);
}

Ref<AffectionNodeUI> AffectionMeterController::NodeOf(int level) const { return nodes[GetTargetNodeIndex(level)]; }

// ---- The bar ----

List<float> AffectionMeterController::Thresholds() const {
    return levelFillThresholds->Count() < 2 ? DEFAULT_THRESHOLDS : levelFillThresholds.Get();
}

void AffectionMeterController::UpdateSliderStatic(int level) {
    const List<float> fills = Thresholds();
    levelProgressSlider->SetShare(fills[std::clamp(level, 1, fills.Count() - 1) - 1]);
}

void AffectionMeterController::SetLoopBounds(int level) {
    const List<float> fills = Thresholds();
    const int next = std::clamp(level, 1, fills.Count() - 1);
    loopMinFill = fills[next - 1];
    loopMaxFill = fills[next];
}

Task<> AffectionMeterController::Wait(float seconds) const {
    return useUnscaledTime ? AsTask(RealSeconds(seconds)) : AsTask(Seconds(seconds));
}

// Tells each frame which part of the time has passed; the last time that is 1.
Task<> AffectionMeterController::Over(float seconds, std::function<void(float)> each) const {
    for (float part = 0; part < 1;) {
        co_await NextFrame();
        part = std::min(part + float(useUnscaledTime ? Clock::RealDelta() : Clock::Delta()) / std::max(seconds, 0.01f), 1.f);
        each(part);
    }
}

// ---- The reminder ----

void AffectionMeterController::StartLoopAnimation() {
    StopLoopAnimation();
    loop_ = Run(LoopBack());
}

Task<> AffectionMeterController::LoopBack() {
    for (;;) {
        levelProgressSlider->SetShare(loopMaxFill);
        SetUpcomingNodeIndicator(true);
        co_await Over(loopDurationSeconds,
                      [this](float part) { levelProgressSlider->SetShare(std::lerp(loopMaxFill, loopMinFill, part)); });
        SetUpcomingNodeIndicator(false);
        PlayLoopBackAnimations();
        co_await Wait(loopCycleDelay);
    }
}

void AffectionMeterController::SetUpcomingNodeIndicator(bool isShown) {
    NodeOf(currentlevelnum + 1)->SetUpcoming(isShown);
    NodeOf(currentlevelnum + 1)->SetLockedAppearance(!isShown);
}

void AffectionMeterController::PlayLoopBackAnimations() {
    NodeOf(currentlevelnum)->PlayPawJumpEffect();
    NodeOf(currentlevelnum)->PlayNodeScaleAnimation();
}

// ---- The hearts ----

static void ScaleIn(const Ref<SceneObject>& words) {
    if (!words) return;
    words->SetActive(true);
    ScaleTo(words, 1, 0.3, Ease::OutBack).From(0);
}

void AffectionMeterController::PrepareHeartSyncedFill() {
    StopTasks();
    levelProgressSlider->SetShare(loopMinFill);
    if (Subtext) Subtext->SetActive(false);
    ScaleIn(Headertext);
}

void AffectionMeterController::HeartAnimationSync(Ref<SceneObject> start, std::function<void()> onComplete) {
    if (heartObjects.Count() == 0 || !start || !IsOn() || nodes.Count() != NodeCount) return onComplete();
    StopTasks();
    Run(SendHearts(start->WorldPosition(), std::move(onComplete)));
}

Task<> AffectionMeterController::SendHearts(Vector3 from, std::function<void()> onComplete) {
    try {
        Run(SyncedFill());
        for (int index = 0; index < heartObjects.Count(); index++) {
            if (index > 0 && heartStaggerDelay > 0) co_await Wait(heartStaggerDelay);
            Run(FlyHeart(index, from));
        }
        co_await Wait(heartTravelDuration);
        ScaleIn(Subtext);
        co_await Seconds(2);
    } catch (...) {
        AnalyticsSDK::LogException("AffectionMeterController.HeartAnimationSync");
    }
    onComplete();
}

Task<> AffectionMeterController::FlyHeart(int index, Vector3 from) {
    const Ref<SceneObject> heart = heartObjects[index];
    const Ref<AffectionNodeUI> node = NodeOf(currentlevelnum);
    if (!heart) co_return;
    const Vector3 to = node->Object().WorldPosition(), control = (from + to) * 0.5f + Vector3{0, heartArcHeight, 0};
    const auto place = [=, this](float part) {
        if (!heart) return;
        const float s = part * part * (3 - 2 * part), rest = 1 - s;
        heart->SetWorldPosition(from * (rest * rest) + control * (2 * rest * s) + to * (s * s));
        const float size = s < 0.5f ? std::lerp(heartStartScale.Get(), heartMidScale.Get(), 2 * s)
                                    : std::lerp(heartMidScale.Get(), heartEndScale.Get(), 2 * s - 1);
        heart->SetScale(heartOriginalScales[index] * size);
    };
    place(0);
    heart->SetActive(true);
    co_await Over(heartTravelDuration, place);
    if (!heart) co_return;
    AudioManager::Instance->Play_CoinOutFromTreasureBoxClip();
    heart->SetActive(false);
    node->PlayNodeScaleAnimation();
    node->PlayHeartHitEffect();
}

// From the landing of the first heart to that of the last.
Task<> AffectionMeterController::SyncedFill() {
    const Vector3 from = endPointTransform ? endPointTransform->WorldPosition() : Vector3();
    const Vector3 to = nodes[GetEndNodeIndex(currentlevelnum)]->Object().WorldPosition();
    co_await Wait(heartTravelDuration);
    if (loopMaxFill > loopMinFill)
        co_await Over(heartStaggerDelay * (heartObjects.Count() - 1), [=, this](float part) {
            levelProgressSlider->SetShare(std::lerp(loopMinFill, loopMaxFill, part));
            if (endPointTransform) endPointTransform->SetWorldPosition(from + (to - from) * part);
        });
    PlayPostFillAnimations();
}

void AffectionMeterController::PlayPostFillAnimations() {
    NodeOf(currentlevelnum)->ActivateUpcomingIndicator();
    NodeOf(currentlevelnum)->PlayPawJumpEffect();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}
