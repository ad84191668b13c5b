#include "game/rewards/Reward.h"

#include "game/events/Milestone.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"

Reward Reward::Of(FirebaseData::SpecialPowers id, int quantity) { return {RewardKind::Of(id).Name, quantity}; }

Reward Reward::Of(const PackItem& item) {
    return {item.name, RewardHelper::IsTimedReward(item.name) ? item.duration : item.quantity};
}

List<Reward> Reward::AllOf(const List<FirebaseData::AreaRewards>& rewards) {
    List<Reward> all;
    for (const FirebaseData::AreaRewards& reward : rewards)
        if (reward.SpecialID != FirebaseData::SpecialPowers::None) all.Add(Of(reward.SpecialID, reward.RewardsValues));
    return all;
}

List<Reward> Reward::AllOf(const List<std::string>& names, const List<int>& quantities) {
    List<Reward> all;
    for (int i = 0; i < std::min(names.Count(), quantities.Count()); i++) all.Add({names[i], quantities[i]});
    return all;
}

List<Reward> Reward::AllOf(const Milestone& milestone) {
    const std::string& name = milestone.MilestoneReward;
    if (RewardHelper::IsRewardTypeChest(name) || RewardHelper::IsRewardTypeBundle(name))
        return AllOf(milestone.NestedRewards, milestone.NestedRewardsQuantity);
    return {{name, milestone.MilestoneRewardQuantity}};
}
