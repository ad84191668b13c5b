#include "game/playerdata/remoteconfig/AreaDataV2.h"

#include "game/playerdata/Ask.h"
#include "game/playerdata/UserType.h"

namespace FirebaseData {

void AreaRewardData::SetNestedRewardByUserType(UserType userType) {
    const auto& variant = userType == UserType::NO_BUY_IN_WITH_LIVES ? NoBuyInUserWithLivesReward : NoBuyInUserReward;
    if (!variant || (userType != UserType::NO_BUY_IN_WITH_LIVES && userType != UserType::NO_BUY_IN)) return;
    NestedRewards = variant->NestedRewards;
    NestedRewardsQuantity = variant->NestedRewardsQuantity;
}

void AreaRewardData::AddOptionalRewards(bool onlyWhileEventRuns) {
    const UserType userType = CurrentUserType;
    for (OptionalMilestone& milestone : OptionalMilestones) {
        if (onlyWhileEventRuns && !(milestone.Condition && Ask::IsEventRunning(milestone.Condition->EventId))) continue;
        if (!milestone.RewardByUserType) continue;
        const auto& choice = *milestone.RewardByUserType;
        const auto& own = userType == UserType::NO_BUY_IN_WITH_LIVES ? choice.NoBuyInUserWithLives
                          : userType == UserType::NO_BUY_IN          ? choice.NoBuyInUser
                                                                     : choice.Default;
        const auto& reward = own ? own : choice.Default;
        if (!reward) continue;
        milestone.MilestoneReward = reward->RewardName;
        milestone.MilestoneRewardQuantity = reward->MilestoneRewardQuantity;
        NestedRewards.Add(reward->RewardName);
        NestedRewardsQuantity.Add(reward->MilestoneRewardQuantity);
    }
}

}
