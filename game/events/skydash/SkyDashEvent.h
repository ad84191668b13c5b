#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

struct SkyDashEventUserProgress;

// A ride along a rope past ten pillars. Won levels bring wheels, which fill one milestone after the other; a lost level takes
// away those of the milestone that isn't full yet. Who finishes early rides again, for the rewards of the XL list.
struct SkyDashEvent : EventBase {
    static constexpr int MinimumUnclaimedRewardsForAutoPopupDefault = 1, CooldownPeriodForAutoPopupInSecondsDefault = 900;

    List<Milestone> Milestones, XLMilestones;  // of the same length
    int MinimumUnclaimedRewardsForAutoPopup = 0;
    int CooldownPeriodForAutoPopupInSeconds = 0;
    bool ConsiderPowerupUsageInLevelForAutoPopup = false;
    int EarlyLevelThreshold = 0;  // the highest level at which a player joins as a beginner; -1: none does
    List<Shared<EventBase>> Instances;
    List<OptionalMilestone> OptionalMilestones, OptionalXLMilestones;

    FIELDS_AFTER(EventBase, Milestones, XLMilestones, (MinimumUnclaimedRewardsForAutoPopup, Key("ur")),
                 (CooldownPeriodForAutoPopupInSeconds, Key("cd")), (ConsiderPowerupUsageInLevelForAutoPopup, Key("lwp")),
                 EarlyLevelThreshold, Instances, OptionalMilestones, OptionalXLMilestones)

    void SetUserProgress() override;
    void SetRewardsForUser(UserType userType) override;
    void SetInstanceDetails() override;
    void UpdateDataForEvent() override;
    std::string DooberSprite() const override { return "Skydash/wheel"; }

    Shared<SkyDashEventUserProgress> SkyDashProgress() const;               // the attached record, else the next
    Shared<SkyDashEventUserProgress> GetNewUserProgressForSkyDash() const;  // the player's own, made if there is none

    const List<Milestone>& GetMilestones() const;  // of the form that runs, with what other events add
    int GetMilestonesCount() const { return Milestones.Count(); }
    const Milestone* GetCurrentMilestone() const;  // none without milestones

    TimeSpan RemainingPlayableEventTime1() const { return std::max(GetEventEndTime() - Now(), TimeSpan()); }
    std::optional<RoomForXL> GetRoomForXL() const override;
    bool IsEarlyLevelCandidate() const;
    int GetCooldownPeriodForAutoPopupInSeconds() const;
    int GetMinimumUnclaimedRewardsForAutoPopup() const;

private:
    List<Milestone> merged_, mergedXL_;
};
