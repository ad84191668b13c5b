#include "game/events/skydash/SkyDashEventPopup.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/skydash/SkyDashEventPopupPillar.h"
#include "game/events/skydash/SkyDashMilestoneIndicator.h"
#include "game/events/skydash/SkyDashPedalPlan.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/WorldUnit.h"

// How the popup replays what has happened since the player last looked. The bar counts full milestones: at 2.5 the third is
// half full. While the dog rides the track can't be dragged, and that also holds the popup's buttons.

using Popup = SkyDashEventPopup;
using enum MilestoneRewardStatus;
namespace Poses = Constants::ANIMATIONS::SKY_DASH_DOG;
namespace Takes = Constants::Time::SKY_DASH_DOG;

static constexpr double PAN_ANIMATION_DELAY = 1, PAN_ANIMATION_PER_MILESTONE = 1.2, DOG_ANIMATION_OFFSET = 0.1;
static constexpr float DELTA_FOR_AREA = 7 * WorldUnit;

// ---- Places ----

// Who has come further on another device, by a longer ladder, is at the last pillar of this one.
Popup::Place Popup::PlaceOf(int milestone, int wheels) const {
    milestone = std::min(milestone, PillarCount());
    return {milestone, 100.0f * float(wheels) / float(dash_->GetMilestones()[milestone - 1].MilestoneRequirement)};
}

Vector3 Popup::RopePoint(int milestone, int point) const {
    return Vector3(DogCharacter->Parent()->FromWorld(Vector2(Pillars[milestone - 1]->GetPositionForRopePoint(point))));
}

// With ten points to a rope, each stands for ten percent.
Vector3 Popup::PositionOf(Place place) const {
    const float points = place.percent / float(Pillars[place.milestone - 1]->RopePointCount());
    const int behind = int(points);
    return Lerp(RopePoint(place.milestone, behind), RopePoint(place.milestone, behind + 1), points - float(behind));
}

void Popup::SetDogCharacterPosition(Place place) {
    if (place.percent < 0 || place.percent > 100) return;
    dog_ = place;
    DogCharacter->SetPosition(PositionOf(place));
}

// Where the track stands when the dog is in view there
float Popup::AreaPositionFor(float dogX) const {
    const float way = dogX - DogCharacterInitialPosition.x;
    return AreaInitialPosition.x - way - (std::abs(way) < 0.01f ? 0 : DELTA_FOR_AREA);
}

void Popup::ResetAreaAndDogPosition() {
    scrollRect->Stop();
    scrollRect->SetEnabled(true);
    AreaContent->SetPosition(AreaInitialPosition);
    Stop(DogCharacter);
    DogCharacter->SetPosition(DogCharacterInitialPosition);
    dog_ = {};
    HasCameraPanned = false;
    ProgressBar_->SetValue(0);
    ProgressTooltipObjct->SetActive(false);
}

// ---- The show ----

Task<> Popup::ShowProgress() {
    const SkyDashEventUserProgress& run = Progress();
    if (run.CurrentMilestoneIndex <= 1 && run.CurrentMilestoneRequirementAchieved == 0)
        co_return AudioManager::Instance->PlaySkyDashDogIdleSound();

    scrollRect->SetEnabled(false);
    try {
        const Place seen = PlaceOf(run.LastViewedMilestone, run.LastViewedMilestoneLevel);
        SetLastSeenPosition(seen);
        const int lastFull = std::min(run.NumberOfMilestonesCompleted() + SkyDashRules::AreAllAchieved(*dash_), PillarCount());
        HasCameraPanned = lastFull > seen.milestone;
        if (HasCameraPanned) co_await PanAreaToDog(seen, lastFull);
        co_await ShowEventProgression(HasCameraPanned ? dog_.BarValue() : seen.BarValue());
    } catch (...) {
        AnalyticsSDK::LogException("SkyDashEventPopup.ShowEventProgression");
    }
    scrollRect->SetEnabled(true);
}

// Near the end the track stops following, so that the last pillar stands well in the picture.
void Popup::SetLastSeenPosition(Place seen) {
    constexpr int midRope = 5;
    SetDogCharacterPosition(seen);
    const float followed = std::min(DogCharacter->Position().x, RopePoint(PillarCount() - 1, midRope).x);
    AreaContent->SetPosition({AreaPositionFor(followed), AreaInitialPosition.y, 0});
    ProgressBar_->SetValue(seen.BarValue());
    ShowWheelCount(MilestoneIndicators[seen.milestone - 1]->LevelCount() + Progress().LastViewedMilestoneLevel);
    ProgressTooltipObjct->SetActive(seen.percent > 0 && seen.percent < 100);
}

// Of several pillars he rides to the last only; the view passes the others, and finds him waiting.
Task<> Popup::PanAreaToDog(Place from, int toMilestone) {
    SetDogCharacterPosition({toMilestone, 0});
    if (Pillar& left = *Pillars[from.milestone - 1]; left.Status() == UNACHIEVED) left.MarkAsUnachieved(false, false);
    const double seconds = (toMilestone - from.milestone) * PAN_ANIMATION_PER_MILESTONE;
    Run(AnimateProgressBar(from.BarValue(), dog_.BarValue(), seconds, true, 0));
    co_await MoveTo(AreaContent, {AreaPositionFor(DogCharacter->Position().x), Keep}, seconds, Ease::OutQuad)
        .After(PAN_ANIMATION_DELAY);
}

Task<> Popup::ShowEventProgression(float barFrom) {
    const Place target = PlaceOf(Progress().CurrentMilestoneIndex, Progress().CurrentMilestoneRequirementAchieved);
    const float distance = 100.0f * float(std::max(target.milestone - dog_.milestone, 0)) + target.percent - dog_.percent;
    if (dog_.milestone == target.milestone && std::abs(distance) < 1) {
        Run(AnimateProgressBar(barFrom, target.BarValue(), DOG_ANIMATION_OFFSET, false, 0));
        co_return AudioManager::Instance->PlaySkyDashDogIdleSound();
    }
    const auto plan = SkyDashPedalPlan::For(distance, target.percent, Pillars[target.milestone - 1]->RopePointCount());
    const std::vector<Vector3> path = PathTo(target, plan.HasOvershoot);
    Run(AnimateProgressBar(barFrom, target.BarValue(), plan.Seconds(), false, plan.BarDelay()));
    co_await PlayDogProgressAnimation(path, plan);
}

// ---- The dog ----

std::vector<Vector3> Popup::PathTo(Place target, bool hasOvershoot) const {
    const auto pointBehind = [this](Place place) {
        return int(place.percent / float(Pillars[place.milestone - 1]->RopePointCount()));
    };
    std::vector<Vector3> path{DogCharacter->Position()};
    for (int milestone = dog_.milestone; milestone <= target.milestone; ++milestone) {
        const int last =
            milestone < target.milestone ? Pillars[milestone - 1]->RopePointCount() : pointBehind(target) - !hasOvershoot;
        for (int point = milestone == dog_.milestone ? pointBehind(dog_) + 1 : 1; point <= last; ++point)
            path.push_back(RopePoint(milestone, point));
    }
    path.push_back(PositionOf(target));
    return path;
}

Task<> Popup::PlayDogProgressAnimation(std::vector<Vector3> path, SkyDashPedalPlan plan) {
    AudioManager& audio = *AudioManager::Instance;
    if (plan.HasFullPedal()) {
        PlayDogAnimation(Poses::IDLE_TO_FORWARD_LOOP);
        audio.PlaySkyDashDogIdleToForwardSound();
        co_await Seconds(Takes::IDLE_TO_FORWARD_LOOP);
    }
    Follow(DogCharacter, Path::Lines(std::move(path)), plan.Seconds(), Ease::InOutQuad);
    for (const SkyDashPedalAnimationType pedal : plan.Pedals) {
        const bool isFull = pedal == SkyDashPedalAnimationType::Full;
        PlayDogAnimation(isFull ? Poses::FORWARD_LOOP : Poses::HALF_PEDAL);
        isFull ? audio.PlaySkyDashDogFullPaddleSound() : audio.PlaySkyDashDogHalfPaddleSound();
        co_await Seconds(isFull ? Takes::FORWARD_LOOP : Takes::HALF_PEDAL);
    }
    if (plan.HasOvershoot) {
        PlayDogAnimation(Poses::FORWARD_LOOP_TO_STOP);
        audio.PlaySkyDashDogForwardToStopSound();
        co_await Seconds(Takes::FORWARD_LOOP_TO_STOP);
    }
    // At the last pillar the bar is there a moment before him, and he is cheering already.
    if (!celebration_) {
        PlayIdleLoop();
        audio.PlaySkyDashDogIdleSound();
    }
    SkyDashEventUserProgress& run = Progress();
    run.LastViewedMilestone = run.CurrentMilestoneIndex;
    run.LastViewedMilestoneLevel = run.CurrentMilestoneRequirementAchieved;
}

void Popup::PlayDogAnimation(const char* AnimationName) {
    DogIdleAnimCoroutine.Stop();
    DogCharacterAnimator->Play(AnimationName);
}

void Popup::PlayIdleLoop() {
    DogIdleAnimCoroutine.Stop();
    DogIdleAnimCoroutine = Run(IdleLoop());
}

Task<> Popup::IdleLoop() {
    while (true) {
        DogCharacterAnimator->Play(Random::Chance(Constants::Size::SKYDASH_DOG_IDLE1_WEIGHT) ? Poses::IDLE1 : Poses::IDLE2);
        co_await Seconds(Takes::IDLE);
    }
}

Task<> Popup::PlayCelebrateAnimation() {
    PlayDogAnimation(Poses::CELEBRATE);
    AudioManager::Instance->PlaySkyDashDogCelebrateSound();
    Fireworks->SetActive(true);
    co_await Seconds(Takes::CELEBRATE);
    PlayIdleLoop();
}

// ---- The bar ----

Task<> Popup::AnimateProgressBar(float fromValue, float toValue, double duration, bool isCameraPan, double delay) {
    if (delay > 0) co_await Seconds(delay);
    int lastWhole = int(fromValue), lastCount = WheelsAt(fromValue, false);
    for (double elapsed = 0; elapsed < duration;) {
        co_await NextFrame();
        elapsed += Clock::Delta();
        const bool isOver = elapsed >= duration;
        const float eased = Ease::InOutQuad(float(elapsed / duration));
        const float value = isOver ? toValue : std::lerp(fromValue, toValue, eased);
        ProgressBar_->SetValue(value);
        while (lastWhole < int(value)) OnMilestoneReached(++lastWhole, isCameraPan);

        const int count = WheelsAt(value, isOver && !isCameraPan);
        ShowWheelCount(count);
        SetProgressTooltipObjctVisibility(value);
        if (count > std::exchange(lastCount, count)) HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    }
}

// All wheels of the run up to there
int Popup::WheelsAt(float barValue, bool isFinalCount) const {
    const int full = std::clamp(int(barValue), 0, dash_->GetMilestonesCount() - 1);
    const int needed = dash_->GetMilestones()[full].MilestoneRequirement;
    const int wheels = isFinalCount ? Progress().CurrentMilestoneRequirementAchieved
                                    : std::clamp(int((barValue - float(full)) * float(needed) + 1e-4f), 0, needed);
    return MilestoneIndicators[full]->LevelCount() + wheels;
}

void Popup::ShowWheelCount(int wheels) { ProgressTooltipText->SetText(fmt::format("{:02}", wheels)); }

// Where the bar rests on a stone, that tells the number.
void Popup::SetProgressTooltipObjctVisibility(float barValue) {
    const int current = Progress().CurrentMilestoneIndex;
    const bool restsOnStone = barValue == float(current - 1) || barValue == float(current);
    const Ref<SceneObject> tooltip = ProgressTooltipObjct;
    if (!restsOnStone) {
        Finish(tooltip);
        tooltip->SetActive(true);
    } else if (tooltip->IsActive() && !IsMoving(tooltip)) {
        ScaleTo(tooltip, 0, 0.3).Then([tooltip] {
            tooltip->SetActive(false);
            tooltip->SetScale(1);
        });
    }
}

// This is what makes a milestone claimable.
void Popup::OnMilestoneReached(int currentWhole, bool isCameraPan) {
    AudioManager::Instance->PlayMilestoneAcheiveSound();
    List<MilestoneRewardStatus>& statuses = Progress().MilestoneRewardsStatus;
    const int place = currentWhole - 1;
    if (!statuses.Has(place) || place >= PillarCount()) return;
    if (statuses[place] == CLAIMED || (statuses[place] == ACHIEVED && !isCameraPan)) return;

    statuses[place] = ACHIEVED;
    Run(MilestoneIndicators[currentWhole]->MarkAsAchieved([pillar = Pillars[place], hasBird = !HasCameraPanned] {
        if (pillar->Status() == UNACHIEVED) pillar->MarkAsAchieved(hasBird, false);
    }));
    if (isCameraPan) return;
    if (currentWhole == PillarCount())
        celebration_ = Run(PlayCelebrateAnimation());
    else if (Pillar& next = *Pillars[currentWhole]; next.Status() == UNACHIEVED)
        next.MarkAsUnachieved(true, true);
}
