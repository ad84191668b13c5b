#pragma once

#include <optional>

#include "game/rewards/Payment.h"

struct MilestoneReward;
struct OptionalMilestone;

// What is in a station's chest, one reward after the other. Those without a name or a quantity are left out.
namespace TrainRaceRewardFlatten {

List<Reward> BuildPackRewards(const MilestoneReward& reward);
List<Reward> BuildOptionalPackRewards(const List<OptionalMilestone>& optionalRewards);  // those whose event runs
List<Reward> BuildPackRewards(int stageIndex);                                          // both, of the running race

}

namespace TrainRaceRewardGranter {

// Pays the chest and marks it collected. Nothing when it was collected before, or holds nothing of its own.
std::optional<Payment> TryGrantStageReward(int stageIndex);

}
