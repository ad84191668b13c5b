#pragma once

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/MilestoneRewardStatus.h"

// How far the player's runner has come along the pillars.
struct SkyDashEventUserProgress : BaseEventUserProgress {
    bool HasCollectedUnclaimedRewards = false;
    bool HasCollectedAllRewards = false;
    int CurrentMilestoneIndex = 1;  // the one being filled, from 1; it stays on the last when that is full
    int CurrentMilestoneRequirementAchieved = 0;
    int LastViewedMilestone = 1;  // these two as they were when the player last watched the ride
    int LastViewedMilestoneLevel = 0;
    int JoinLevel = 0;
    List<MilestoneRewardStatus> MilestoneRewardsStatus;
    bool IsXLVersionRunning = false;
    int RestartCount = 1;  // for analytics: 2 after the move to XL, 3 after every further one
    bool ShouldShowXLFtue = false;
    bool ShouldShowXLMotd = false;

    FIELDS_AFTER(BaseEventUserProgress, HasCollectedUnclaimedRewards, HasCollectedAllRewards, CurrentMilestoneIndex,
                 CurrentMilestoneRequirementAchieved, LastViewedMilestone, LastViewedMilestoneLevel, JoinLevel,
                 MilestoneRewardsStatus, IsXLVersionRunning, RestartCount, ShouldShowXLFtue, ShouldShowXLMotd)

    bool IsEventOver() const override;  // nothing is owed any more: the record makes way for the next run's
    bool HasEventTimerEnded() const;
    int GetEventJoinLevel() const { return JoinLevel; }
    int NumberOfMilestonesCompleted() const { return CurrentMilestoneIndex - 1; }
    int GetNumberOfPendingRewardsToBeClaimed() const;
    bool AreAllMilestonesClaimed() const;
    void MarkUserHasClaimedRewards();  // and saves
    std::string GetEventId() const;    // "006_3"
};
