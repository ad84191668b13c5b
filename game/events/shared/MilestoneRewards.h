#pragma once

#include "engine/data/List.h"
#include "game/events/OptionalMilestone.h"
#include "game/playerdata/UserType.h"

// What the steps of an event's ladder pay this player.
namespace MilestoneRewards {

// The variant for the player's economy; a beginner's falls back on that with lives, and every one on the default. May be absent.
const auto& For(UserType userType, const auto& variants) {
    if (userType == UserType::EARLY_LEVELS_WITH_LIVES) {
        if (variants.EarlyLevelsWithLives) return variants.EarlyLevelsWithLives;
        userType = UserType::NO_BUY_IN_WITH_LIVES;
    }
    return VariantFor(userType, variants.BuyInUser, variants.NoBuyInUser, variants.NoBuyInUserWithLives, variants.Default);
}
// The step pays that variant from now on. One that has none is reported and pays an undo.
void Assign(UserType userType, Milestone& step);
// The same for events that have nothing special for beginners and no reward to stand in: a step without a variant throws.
void Choose(UserType userType, Milestone& step);

// A step is known by its place in the ladder, whatever number it was served with.
template <std::derived_from<Milestone> Step>
void Number(List<Step>& ladder) {
    for (int place = 0; Step & step : ladder) step.MilestoneOrder = ++place;
}

// All that these steps pay, with the chests opened: each name once, in the order of its first step, and all coins as "coins"
List<Milestone> MergedByName(const List<Milestone>& steps);

// Whether the event runs on which it depends
bool Holds(const OptionalMilestoneCondition& condition);
bool IsActive(const OptionalMilestone& optional);

// The ladder with the rewards of the optional milestones that are active. The configured ladder stays as it is, so asking again
// never adds twice.
using Merge = void (*)(Milestone& step, const OptionalMilestone& optional);
template <std::derived_from<Milestone> Step>
List<Step> WithOptional(List<Step> ladder, const List<OptionalMilestone>& optionals, Merge merge) {
    for (const OptionalMilestone& optional : optionals) {
        Step* step = ladder.Find([&](const Step& one) { return one.MilestoneOrder == optional.MilestoneOrder; });
        if (step && IsActive(optional)) merge(*step, optional);
    }
    return ladder;
}
void Join(Milestone& step, const OptionalMilestone& optional);  // into its chest or bundle; a single reward becomes a bundle
void AsItsBehaviour(Milestone& step, const OptionalMilestone& optional);  // in place of its reward, or into its chest

}
