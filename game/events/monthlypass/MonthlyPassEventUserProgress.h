#pragma once

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/MilestoneRewardStatus.h"

// The two rows of rewards
ENUM(MonthlyPassRewardType, FREE, VIP)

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

    // The end of the month is on the player's own calendar. The pass is over only when what it still owes is paid.
    bool IsEventOver() const override { return EndTime() == DateTime::Min || HasCollectedUnclaimedRewards; }
    bool HasEventTimerEnded() const;  // for a VIP not before the server has confirmed it

    bool HasUserCompletedAllMilestones() const { return CurrentMilestoneOrder > FreeRewardsStatus.Count(); }
    int NumberOfMilestonesCompleted() const { return CurrentMilestoneOrder - 1; }
    int LastViewedMilestoneProgressIndex() const { return static_cast<int>(LastViewedMilestoneValue); }
    bool ShouldShowOpenIconState() const;  // a milestone was just reached, and the player hasn't looked yet
    bool ShouldShowVault() const { return TotalCoinsCollectedInBonusBank >= 1 && HasPurchasedPass; }

    MilestoneRewardStatus StatusOf(MonthlyPassRewardType row, int order) const;  // not reached when there is no such milestone
    void SetStatus(MonthlyPassRewardType row, int order, MilestoneRewardStatus status);
    bool CanClaim(MonthlyPassRewardType row, int order) const;
    int GetNumberOfPendingRewardsToBeClaimed() const;
    void MarkUserHasClaimedRewards();  // it saves

    FIELDS_AFTER(BaseEventUserProgress, HasSeenEventStartPopup, HasCollectedUnclaimedRewards, CurrentMilestoneOrder,
                 MilestoneRequirementAchieved, LastViewedMilestoneValue, CurrentBonusBankMilestoneOrder,
                 GemsRequirementAchievedForBonusBank, LastViewedBonusBankMilestoneProgress,
                 LastViewedBonusBankMilestoneGemsProgress, TotalCoinsCollectedInBonusBank,
                 LastViewedTotalCoinsCollectedInBonusBank, HasPurchasedPass, HasPurchasedXLPass, HasGotVipFrame, HasGotVipXLFrame,
                 HasPendingEnvelopeRewards, ShouldShowPendingEnvelopeRewardsFromNextLoad, FreeRewardsStatus, VIPRewardsStatus,
                 IsXLVersionRunning, RestartCount)
};
