#pragma once

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/MilestoneRewardStatus.h"

// The player's way through this month's pass: gems, both reward tracks and the bonus bank.
struct MonthlyPassEventUserProgress : BaseEventUserProgress {
    bool HasSeenEventStartPopup = false;
    bool HasCollectedUnclaimedRewards = false;  // the month is settled
    int CurrentMilestoneOrder = 1;
    int MilestoneRequirementAchieved = 0;
    float LastViewedMilestoneValue = 0;
    int CurrentBonusBankMilestoneOrder = 1;
    int GemsRequirementAchievedForBonusBank = 0;
    int LastViewedBonusBankMilestoneProgress = 0;
    int LastViewedBonusBankMilestoneGemsProgress = 0;
    int TotalCoinsCollectedInBonusBank = 0;
    int LastViewedTotalCoinsCollectedInBonusBank = 0;
    bool HasPurchasedPass = false;
    bool HasPurchasedXLPass = false;
    bool HasGotVipFrame = false;
    bool HasGotVipXLFrame = false;
    bool HasPendingEnvelopeRewards = false;
    bool ShouldShowPendingEnvelopeRewardsFromNextLoad = false;
    List<MilestoneRewardStatus> FreeRewardsStatus;
    List<MilestoneRewardStatus> VIPRewardsStatus;
    bool IsXLVersionRunning = false;
    int RestartCount = 1;  // 2 once the XL version runs

    FIELDS_AFTER(BaseEventUserProgress, HasSeenEventStartPopup, HasCollectedUnclaimedRewards, CurrentMilestoneOrder,
                 MilestoneRequirementAchieved, LastViewedMilestoneValue, CurrentBonusBankMilestoneOrder,
                 GemsRequirementAchievedForBonusBank, LastViewedBonusBankMilestoneProgress,
                 LastViewedBonusBankMilestoneGemsProgress, TotalCoinsCollectedInBonusBank,
                 LastViewedTotalCoinsCollectedInBonusBank, HasPurchasedPass, HasPurchasedXLPass, HasGotVipFrame, HasGotVipXLFrame,
                 HasPendingEnvelopeRewards, ShouldShowPendingEnvelopeRewardsFromNextLoad, FreeRewardsStatus, VIPRewardsStatus,
                 IsXLVersionRunning, RestartCount)
};
