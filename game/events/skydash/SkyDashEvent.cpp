#include "game/events/skydash/SkyDashEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/shared/WeeklyInstances.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds,
       EventKind::Of<SkyDashEvent, &EventSlots::SkyDash>(Constants::Event::SkyDash::Id, Constants::Event::SkyDash::Slug));

// ---- The player's part in it ----

Shared<SkyDashEventUserProgress> SkyDashEvent::GetNewUserProgressForSkyDash() const {
    return FirebaseData::GetEventUserProgressForSkyDash(Zadivavor::EventVersionDetails::Of(*this), GetMilestonesCount());
}

void SkyDashEvent::SetUserProgress() { UserProgress = GetNewUserProgressForSkyDash(); }

Shared<SkyDashEventUserProgress> SkyDashEvent::SkyDashProgress() const {
    const auto attached = UserProgress.As<SkyDashEventUserProgress>();
    return attached && !attached->Id.empty() ? attached : GetNewUserProgressForSkyDash();
}

const List<Milestone>& SkyDashEvent::GetMilestones() const {
    const auto run = UserProgress.As<SkyDashEventUserProgress>();
    if (run && run->IsXLVersionRunning) return mergedXL_.empty() ? XLMilestones : mergedXL_;
    return merged_.empty() ? Milestones : merged_;
}

const Milestone* SkyDashEvent::GetCurrentMilestone() const {
    if (GetMilestones().empty() || GetMilestonesCount() < 1) return nullptr;
    return &GetMilestones()[std::clamp(SkyDashProgress()->CurrentMilestoneIndex, 1, GetMilestonesCount()) - 1];
}

std::optional<IEvent::RoomForXL> SkyDashEvent::GetRoomForXL() const {
    if (XLMilestones.empty()) return {};
    return RoomForXL{RemainingPlayableEventTime(), SkyDashProgress()->IsXLVersionRunning};
}

void SkyDashEvent::SetInstanceDetails() { WeeklyInstances::Adopt(*this, Instances); }

// ---- What it pays ----

bool SkyDashEvent::IsEarlyLevelCandidate() const {
    const auto run = UserProgress.As<SkyDashEventUserProgress>();
    const int joinLevel = run && run->GetEventJoinLevel() > 0 ? run->GetEventJoinLevel() : ServerDataConfig::CurrentLevelIndex();
    return IsEnabled && joinLevel != 0 && EarlyLevelThreshold >= joinLevel;
}

// In XL a beginner gets only what is meant for beginners, or else the default.
void SkyDashEvent::SetRewardsForUser(UserType userType) try {
    SetExistingUserProgress();
    if (userType == UserType::NO_BUY_IN_WITH_LIVES && IsEarlyLevelCandidate()) userType = UserType::EARLY_LEVELS_WITH_LIVES;
    if (Milestones.empty()) return;
    for (List<Milestone>* towers : {&Milestones, &XLMilestones}) MilestoneRewards::Number(*towers);
    const UserType unlessEarly = userType == UserType::EARLY_LEVELS_WITH_LIVES ? UserType::None : userType;

    for (Milestone& step : Milestones) MilestoneRewards::Assign(userType, step);
    for (Milestone& step : XLMilestones)
        MilestoneRewards::Assign(step.RewardByUserType.value().EarlyLevelsWithLives ? userType : unlessEarly, step);
    for (Milestone& optional : OptionalMilestones) MilestoneRewards::Assign(userType, optional);
    for (Milestone& optional : OptionalXLMilestones) MilestoneRewards::Assign(unlessEarly, optional);
    UpdateDataForEvent();
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}

// With what other events add. One whose number was forgotten takes a wheel: the ride measures each by what it takes.
static List<Milestone> AsPlayed(const List<Milestone>& towers, const List<OptionalMilestone>& optionals) {
    List<Milestone> played = MilestoneRewards::WithOptional(towers, optionals, MilestoneRewards::Join);
    for (Milestone& tower : played) tower.MilestoneRequirement = std::max(tower.MilestoneRequirement, 1);
    return played;
}

void SkyDashEvent::UpdateDataForEvent() try {
    merged_ = AsPlayed(Milestones, OptionalMilestones);
    mergedXL_ = AsPlayed(XLMilestones, OptionalXLMilestones);
    while (mergedXL_.Count() < merged_.Count()) mergedXL_.Add(merged_[mergedXL_.Count()]);
    mergedXL_.resize(merged_.size());  // the second ride is as long
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEvent.UpdateDataForEvent");
}

// ---- When its popup opens by itself ----

int SkyDashEvent::GetCooldownPeriodForAutoPopupInSeconds() const {
    return CooldownPeriodForAutoPopupInSeconds < 1 ? CooldownPeriodForAutoPopupInSecondsDefault
                                                   : CooldownPeriodForAutoPopupInSeconds;
}

int SkyDashEvent::GetMinimumUnclaimedRewardsForAutoPopup() const {
    return std::max(MinimumUnclaimedRewardsForAutoPopup, MinimumUnclaimedRewardsForAutoPopupDefault);
}
