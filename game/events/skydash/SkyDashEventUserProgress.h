#pragma once

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/MilestoneRewardStatus.h"

// How far the player's runner has come along the pillars.
struct SkyDashEventUserProgress : BaseEventUserProgress {
    bool HasCollectedUnclaimedRewards = false;
    bool HasCollectedAllRewards = false;
    int CurrentMilestoneIndex = 1;
    int CurrentMilestoneRequirementAchieved = 0;
    int LastViewedMilestone = 1;
    int LastViewedMilestoneLevel = 0;
    int JoinLevel = 0;
    List<MilestoneRewardStatus> MilestoneRewardsStatus;
    bool IsXLVersionRunning = false;
    int RestartCount = 1;
    bool ShouldShowXLFtue = false;
    bool ShouldShowXLMotd = false;

    FIELDS_AFTER(BaseEventUserProgress, HasCollectedUnclaimedRewards, HasCollectedAllRewards, CurrentMilestoneIndex,
                 CurrentMilestoneRequirementAchieved, LastViewedMilestone, LastViewedMilestoneLevel, JoinLevel,
                 MilestoneRewardsStatus, IsXLVersionRunning, RestartCount, ShouldShowXLFtue, ShouldShowXLMotd)
};
