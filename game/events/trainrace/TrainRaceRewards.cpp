#include "game/events/trainrace/TrainRaceRewards.h"

#include <fmt/format.h>

#include "game/events/EventManager.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"

using namespace TrainRaceLogic;

static bool IsNested(const MilestoneReward& reward) {
    using enum EventRewardCollectionType;
    return reward.MilestoneRewardType == Chest || reward.MilestoneRewardType == Bundle;
}

static List<Reward> WithoutBlanks(List<Reward> rewards) {
    rewards.RemoveWhere([](const Reward& reward) { return reward.Name.empty() || reward.Quantity < 1; });
    return rewards;
}

namespace TrainRaceRewardFlatten {

// Unlike in the ladders of other events, a beginner without a variant of their own gets the default.
static const std::optional<MilestoneReward>& ResolveOptionalReward(const Zadivavor::RewardByUserType& variants) {
    const bool lacksVariant = CurrentUserType == UserType::EARLY_LEVELS_WITH_LIVES && !variants.EarlyLevelsWithLives;
    return lacksVariant ? variants.Default : MilestoneRewards::For(CurrentUserType, variants);
}

List<Reward> BuildPackRewards(const MilestoneReward& reward) {
    return WithoutBlanks(IsNested(reward) ? Reward::AllOf(reward.NestedRewards, reward.NestedRewardsQuantity)
                                          : List<Reward>{{reward.RewardName, reward.MilestoneRewardQuantity}});
}

List<Reward> BuildOptionalPackRewards(const List<OptionalMilestone>& optionalRewards) {
    List<Reward> rewards;
    for (const OptionalMilestone& optional : optionalRewards) {
        if (!optional.RewardByUserType || !MilestoneRewards::IsActive(optional)) continue;
        if (const auto& reward = ResolveOptionalReward(*optional.RewardByUserType))
            rewards.Add({reward->RewardName, reward->MilestoneRewardQuantity});
    }
    return WithoutBlanks(rewards);
}

List<Reward> BuildPackRewards(int stageIndex) {
    return WithRace("TrainRaceRewardFlatten.BuildPackRewards", [&](TrainRaceEvent& race, Progress&) {
        List<Reward> rewards;
        const auto stage = race.GetResolvedStage(stageIndex);
        if (stage && stage->Reward) rewards = BuildPackRewards(*stage->Reward);
        if (stage) rewards.AddAll(BuildOptionalPackRewards(stage->OptionalRewards));
        return rewards;
    });
}

}

namespace TrainRaceRewardGranter {

using TrainRaceRewardFlatten::BuildPackRewards;

static constexpr auto Tag = "TrainRaceRewardGranter.TryGrantStageReward";

static void LogDefensiveBail(const std::string& reason, int stageIndex) {
    AnalyticsSDK::LogException(std::runtime_error("TrainRace stage reward grant bailed out: " + reason), Tag,
                               fmt::format("reason={},stage={}", reason, stageIndex));
}

static const char* ReasonToBail(const Shared<TrainRaceEvent>& race, int stageIndex) {
    if (!EventManager::Instance) return "no_event_manager";
    if (!race) return "no_train_race_event";
    if (race->Stages.empty()) return "no_stages";
    if (!race->Stages.Has(stageIndex)) return "stage_index_out_of_range";
    const auto stage = race->GetResolvedStage(stageIndex);
    if (!stage) return "stage_null";
    return stage->Reward ? nullptr : "reward_null";
}

std::optional<Payment> TryGrantStageReward(int stageIndex) try {
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    if (const char* reason = ReasonToBail(race, stageIndex)) {
        LogDefensiveBail(reason, stageIndex);
        return {};
    }
    Progress& progress = *race->TrainRaceProgress();
    if (progress.HasCollectedStageReward) return {};

    const MilestoneReward& chest = *race->GetResolvedStage(stageIndex)->Reward;
    if (IsNested(chest) && (chest.NestedRewards.empty() || chest.NestedRewards.size() != chest.NestedRewardsQuantity.size()))
        LogDefensiveBail("nested_length_mismatch", stageIndex);
    if (BuildPackRewards(chest).empty()) return {};

    const Payment paid = Pay(BuildPackRewards(stageIndex), [&] {
        progress.HasCollectedStageReward = true;
        if (progress.CooldownType == CooldownTypeWin) progress.BucketLevel = -1;  // the run is over only now
    });
    for (const Reward& reward : paid.Rewards())
        TrainRaceAnalytics::LogRewardGranted(reward.Name, reward.Quantity, reward.Quantity, stageIndex);
    return paid;
} catch (...) {
    AnalyticsSDK::LogException(Tag, fmt::format("stage={}", stageIndex));
    return {};
}

}
