#include "game/events/shared/EventPack.h"

#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/rewards/RewardHelper.h"

bool EventPack::IsChest() const { return MilestoneRewardType == EventRewardCollectionType::Chest || IsRewardTypeChest(); }

bool EventPack::IsBundle() const {
    return MilestoneRewardType == EventRewardCollectionType::Bundle || RewardHelper::IsRewardTypeBundle(MilestoneReward);
}

// A chest that another event's reward has replaced keeps its old contents, but no longer its name and type.
List<Reward> EventPack::Rewards() const {
    if (IsChest() || IsBundle()) return Reward::AllOf(NestedRewards, NestedRewardsQuantity);
    return {{MilestoneReward, MilestoneRewardQuantity}};
}

bool EventPack::DoesPackHaveEnvelopeReward() const { return StampCollectionRewardController::HasEnvelope(Rewards()); }
