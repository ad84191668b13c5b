#include "game/events/topbar/ZuziruzUzazuEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/shared/WeeklyInstances.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/rewards/RewardHelper.h"

ENLIST(EventKinds, EventKind::Of<Zadivavor::Event, &EventSlots::ZuziruzUzazu>(Constants::Event::ZuziruzUzazu::Id,
                                                                              Constants::Event::ZuziruzUzazu::Slug));
ENLIST(EventKinds, EventKind::Of<ZuziruzUzazuEvent, &EventSlots::ZuziruzUzazu>(Constants::Event::ZuziruzUzazuV3::Id,
                                                                               Constants::Event::ZuziruzUzazuV3::Slug));

void ZuziruzUzazuEvent::SetInstanceDetails() { WeeklyInstances::Adopt(*this, Instances); }

namespace Zadivavor {

// ---- The player's part ----

Shared<FirebaseData::EventUserProgress> Event::ZuziruzUzazuProgresss() const {
    return UserProgress ? UserProgress.As<FirebaseData::EventUserProgress>()
                        : FirebaseData::GetEventUserProgressForZuziruzUzazu(EventVersionDetails::Of(*this));
}

void Event::SetUserProgress() {
    UserProgress = FirebaseData::GetEventUserProgressForZuziruzUzazu(EventVersionDetails::Of(*this));
}

void Event::JoinEvent() {
    SetUserProgress();
    BeginRun();
}

DateTime Event::GetEventStartTime() const try { return EventBase::GetEventStartTime(); } catch (...) {
    ReportUnreadableStart("Event.GetEventStartTime");
    return DateTime::Min;
}

// ---- The ladder in force ----

void Event::SetRewardsForUser(UserType userType) try {
    SetExistingUserProgress();
    if (userType == UserType::NO_BUY_IN_WITH_LIVES) {
        const int level = UserProgress ? ZuziruzUzazuProgresss()->GetEventJoinLevel() : ServerDataConfig::CurrentLevelIndex();
        if (ExperimentHelper::IsZuziruzUzazuEarlyLevelApplicable(level)) userType = UserType::EARLY_LEVELS_WITH_LIVES;
    }
    if (MilestonesV2.empty()) return;
    OwnRequirements.clear();
    for (Milestone& step : MilestonesV2) {
        MilestoneRewards::Assign(userType, step);
        const auto reward = step.RewardByUserType ? MilestoneRewards::For(userType, *step.RewardByUserType) : std::nullopt;
        OwnRequirements.Add(reward ? reward->MilestoneRequirement : 0);
    }
    for (OptionalMilestone& optional : OptionalMilestones) MilestoneRewards::Assign(userType, optional);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}

// Always from the configured ladder, so that no share is taken twice.
void Event::UpdateDataForEvent() try {
    List<Milestone> ladder = !MilestonesV2.empty()                          ? MilestonesV2
                             : ExperimentHelper::IsNoBuyInEconomyAssigned() ? NoBuyInMilestones
                                                                            : Milestones;
    MilestoneRewards::Number(ladder);
    for (int index = 0; index < std::min(OwnRequirements.Count(), ladder.Count()); ++index)
        if (OwnRequirements[index] != 0) ladder[index].MilestoneRequirement = OwnRequirements[index];
    EventMilestones.clear();
    EventOptionalMilestones.clear();
    for (const Milestone& step : ladder) EventMilestones.Add(MakeShared<Milestone>(step));

    for (int bonus = 0; bonus < OptionalMilestones.Count(); ++bonus) {
        const OptionalMilestone& optional = OptionalMilestones[bonus];
        const int index = optional.MilestoneOrder - 1;
        if (!ladder.Has(index)) continue;
        const auto share = MakeShared<Milestone>(optional);
        share->MilestoneRequirementCurrency = ladder[index].MilestoneRequirementCurrency;
        share->MilestoneRequirement = static_cast<int>(optional.MilestoneRequirementInPercentage *
                                                       static_cast<float>(ladder[index].MilestoneRequirement) / 100);
        if (!IsBonusThere(bonus, *share, MilestoneRewards::IsActive(optional))) continue;
        EventMilestones[index]->MilestoneRequirement -= share->MilestoneRequirement;
        EventOptionalMilestones.Add(share);
    }
} catch (...) {
    AnalyticsSDK::LogException("Event.RefreshDataOnEventUpdate");
}

// One that appears when the player has already come past it could never be won, so it stays away for the rest of the run. The
// record notes those that came in time.
bool Event::IsBonusThere(int bonus, const Milestone& share, bool isActive) const {
    const auto run = UserProgress.As<FirebaseData::EventUserProgress>();
    if (!run) return isActive;
    int end = share.MilestoneRequirement;
    for (const Shared<Milestone>& before : GetOptionalMilestonesForIndex(share.MilestoneOrder))
        end += before->MilestoneRequirement;
    const bool isPassed = run->CurrentMilestoneOrder > share.MilestoneOrder ||
                          (run->CurrentMilestoneOrder == share.MilestoneOrder && run->MilestoneRequirementAchieved >= end);
    if (!isPassed) {
        run->OptionalMilestonesMet.Remove(bonus);
        if (isActive) run->OptionalMilestonesMet.Add(bonus);
    }
    return isActive && run->OptionalMilestonesMet.Contains(bonus);
}

Event::Steps Event::GetOptionalMilestonesForIndex(int order) const {
    Steps steps = EventOptionalMilestones;
    steps.RemoveWhere([&](const Shared<Milestone>& step) { return step->MilestoneOrder != order; });
    return steps;
}

// ---- Where the player stands ----

// Who has come further on another device, by a longer ladder, is on the last step of this one.
Shared<Milestone> Event::CurrentLadderStep() const {
    return EventMilestones[std::min(ZuziruzUzazuProgresss()->CurrentMilestoneOrder, GetMilestonesCount()) - 1];
}

Event::Place Event::CurrentPlace(bool staysOnFullOptional) const {
    const auto run = ZuziruzUzazuProgresss();
    int achieved = run->MilestoneRequirementAchieved;
    for (const Shared<Milestone>& optional : GetOptionalMilestonesForIndex(run->CurrentMilestoneOrder)) {
        if (achieved < optional->MilestoneRequirement + staysOnFullOptional) return {optional, achieved};
        achieved -= optional->MilestoneRequirement;
    }
    return {CurrentLadderStep(), achieved};
}

Shared<Milestone> Event::GetCurrentMilestone(bool shouldReturnCompleteOptionalMilestone) const try {
    return CurrentPlace(shouldReturnCompleteOptionalMilestone).step;
} catch (...) {
    AnalyticsSDK::LogException("Event.GetCurrentMilestone");
    throw;
}

int Event::GetCurrentMilestoneRequirementAchieved(bool shouldReturnCompleteOptionalMilestone) const try {
    return CurrentPlace(shouldReturnCompleteOptionalMilestone).achieved;
} catch (...) {
    AnalyticsSDK::LogException("Event.GetCurrentMilestoneRequirementAchieved");
    return ZuziruzUzazuProgresss()->MilestoneRequirementAchieved;
}

bool Event::IsMilestoneCompleted(const Shared<Milestone>& step) const try {
    const auto run = ZuziruzUzazuProgresss();
    if (step->MilestoneOrder != run->CurrentMilestoneOrder) return step->MilestoneOrder < run->CurrentMilestoneOrder;
    int needed = 0;
    for (const Shared<Milestone>& optional : GetOptionalMilestonesForIndex(run->CurrentMilestoneOrder)) {
        needed += optional->MilestoneRequirement;
        if (optional == step) return run->MilestoneRequirementAchieved >= needed;
    }
    return run->MilestoneRequirementAchieved >= needed + CurrentLadderStep()->MilestoneRequirement;
} catch (...) {
    AnalyticsSDK::LogException("Event.IsMilestoneCompleted");
    return false;
}

bool Event::ShouldIncrementCurrentMilestoneOrder() const try { return IsMilestoneCompleted(CurrentLadderStep()); } catch (...) {
    AnalyticsSDK::LogException("Event.ShouldIncrementCurrentMilestoneOrder");
    return true;
}

// ---- What a level is worth to it ----

std::string Event::DooberSprite() const { return RewardHelper::IconOf(GetCurrentMilestone()->MilestoneRequirementCurrency); }

std::optional<LostItem> Event::LostOnQuit() const {
    const bool countsCards = GetCurrentMilestone()->MilestoneRequirementCurrency == Constants::MilestoneRequirement::RED_CARDS;
    return LostItem{DooberSprite(),
                    std::to_string(countsCards ? BoardManager::Instance->LevelPlayData->NumberOfRedCardsPossibleInBoard() : 0)};
}

}
