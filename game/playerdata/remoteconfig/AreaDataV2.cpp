/*
 * Fits an area's rewards to the player in two steps that write to the same parallel lists of names
 * and quantities. Choosing by user type replaces both lists and adding optional rewards appends to
 * them, so the choice has to come first or the additions are lost.
 */
#include "game/playerdata/remoteconfig/AreaDataV2.h"

#include "game/playerdata/Ask.h"
#include "game/playerdata/UserType.h"

namespace FirebaseData {

void AreaRewardData::SetNestedRewardByUserType(UserType userType) {
    // An empty variant stands for buy-in and default players, for whom the base lists stay.
    const std::optional<AreaRewardDataV2> asItStands;
    const auto& variant = VariantFor(userType, asItStands, NoBuyInUserReward, NoBuyInUserWithLivesReward, asItStands);
    if (!variant) return;
    NestedRewards = variant->NestedRewards;
    NestedRewardsQuantity = variant->NestedRewardsQuantity;
}

void AreaRewardData::AddOptionalRewards(bool onlyWhileEventRuns) {
    for (OptionalMilestone& milestone : OptionalMilestones) {
        if (onlyWhileEventRuns && !(milestone.Condition && Ask::IsEventRunning(milestone.Condition->EventId))) continue;
        if (!milestone.RewardByUserType) continue;
        const auto& choice = *milestone.RewardByUserType;
        const auto& reward =
            VariantFor(CurrentUserType, choice.BuyInUser, choice.NoBuyInUser, choice.NoBuyInUserWithLives, choice.Default);
        if (!reward) continue;
        milestone.MilestoneReward = reward->RewardName;
        milestone.MilestoneRewardQuantity = reward->MilestoneRewardQuantity;
        NestedRewards.Add(reward->RewardName);
        // Appended together with the name to keep positions matched; a second call would append
        // both again.
        NestedRewardsQuantity.Add(reward->MilestoneRewardQuantity);
    }
}

}
