#include "game/events/shared/MilestoneRewards.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/foundation/constants/Rewards.h"
#include "game/rewards/Reward.h"
#include "game/rewards/RewardHelper.h"

namespace MilestoneRewards {

namespace {

using Type = EventRewardCollectionType;

void SetReward(Milestone& step, const std::string& name, const auto& reward) {
    step.MilestoneReward = name;
    step.MilestoneRewardQuantity = reward.MilestoneRewardQuantity;
    step.MilestoneRewardType = reward.MilestoneRewardType;
    step.NestedRewards = reward.NestedRewards;
    step.NestedRewardsQuantity = reward.NestedRewardsQuantity;
}

void Nest(Milestone& step, const Milestone& reward) {
    step.NestedRewards.Add(reward.MilestoneReward);
    step.NestedRewardsQuantity.Add(reward.MilestoneRewardQuantity);
}

bool IsChest(const Milestone& step) { return step.MilestoneRewardType == Type::Chest || step.IsRewardTypeChest(); }

}

void Assign(UserType userType, Milestone& step) {
    if (!step.RewardByUserType)
        return AnalyticsSDK::LogException(std::invalid_argument("The step has no rewards by user type"),
                                          "AssignMilestoneForUserType");
    if (const auto& reward = For(userType, *step.RewardByUserType)) return SetReward(step, reward->RewardName, *reward);
    AnalyticsSDK::LogException(std::invalid_argument("The step has no reward for this player"), "assignMilestoneRewardForUser");
    SetReward(step, Constants::Rewards::UNDO, MilestoneReward{.MilestoneRewardQuantity = 1});
}

void Choose(UserType userType, Milestone& step) {
    if (userType == UserType::EARLY_LEVELS_WITH_LIVES) userType = UserType::None;
    if (!step.RewardByUserType || !For(userType, *step.RewardByUserType))
        throw std::invalid_argument("The step has no reward for this player");
    Assign(userType, step);
}

List<Milestone> MergedByName(const List<Milestone>& steps) {
    List<Milestone> merged;
    for (const Milestone& step : steps)
        for (const Reward& reward : Reward::AllOf(step)) {
            const std::string name = RewardHelper::IsRewardTypeCoin(reward.Name) ? Constants::Rewards::COINS : reward.Name;
            Milestone* entry = merged.Find([&](const Milestone& one) { return one.MilestoneReward == name; });
            if (!entry) {
                entry = &merged.emplace_back(step.IsRewardTypeOfCollection() ? Milestone() : step);
                entry->MilestoneReward = name;
                entry->MilestoneRewardQuantity = 0;
            }
            entry->MilestoneRewardQuantity += reward.Quantity;
        }
    return merged;
}

bool Holds(const OptionalMilestoneCondition& condition) {
    const bool dependsOnEvent = condition.Type == OptionalMilestoneConditionType::Event;
    return dependsOnEvent && EventManager::Instance && EventManager::Instance->IsEventRunning(condition.EventId);
}

bool IsActive(const OptionalMilestone& optional) { return optional.Condition && Holds(*optional.Condition); }

void Join(Milestone& step, const OptionalMilestone& optional) {
    if (step.MilestoneRewardType == Type::AdHoc) {
        const Milestone single = step;
        SetReward(step, Constants::Rewards::BUNDLE,
                  MilestoneReward{.MilestoneRewardQuantity = 1, .MilestoneRewardType = Type::Bundle});
        Nest(step, single);
    }
    if (step.MilestoneRewardType != Type::BonusBank || step.IsRewardTypeOfCollection()) Nest(step, optional);
}

void AsItsBehaviour(Milestone& step, const OptionalMilestone& optional) {
    if (optional.Behaviour == OptionalMilestoneBehaviour::Replace)
        SetReward(step, optional.MilestoneReward, optional);
    else if (IsChest(step))
        Nest(step, optional);
}

}
