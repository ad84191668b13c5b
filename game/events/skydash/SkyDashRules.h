#pragma once

#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"

// How a run of the sky dash changes the player's record. The screens only replay what has happened here.
namespace SkyDashRules {

// ---- Where the player stands ----

bool& HasSeenTutorial();
bool IsTimeOver(const SkyDashEvent& dash);  // never before the run has started
bool AreAllAchieved(const SkyDashEvent& dash);
int CountUnclaimed(const SkyDashEvent& dash);  // full milestones, whether the player has watched the dog pass them or not
bool AreAllRewardsClaimed(const SkyDashEventUserProgress& run);

// ---- Wheels ----

void Join(const SkyDashEvent& dash);  // once a run; it starts as soon as the tutorial has been seen
// Fills one milestone after the other; what the last has no room for is dropped. Tells the numbers of those that became full.
List<int> AddWheels(const SkyDashEvent& dash, int wheels);

// ---- Rewards. Pieces are left out, and that is logged, while the jigsaw can't take them. ----

List<Milestone> RewardsOf(const SkyDashEvent& dash, const Milestone& milestone);  // with its chest opened
List<Milestone> UnclaimedRewards(const SkyDashEvent& dash);                       // each name once
void MarkClaimed(const SkyDashEvent& dash, int milestoneOrder);                   // at its pillar
void MarkAllFullOnesClaimed(const SkyDashEvent& dash);

// ---- XL, and the end ----

bool HasTimeForXL(const SkyDashEvent& dash);
bool IsXLDue(const SkyDashEvent& dash);  // as soon as the rewards are claimed
void StartInXLIfSticky(const SkyDashEvent& dash);
void MoveToXL(const SkyDashEvent& dash);
void EndRun(const SkyDashEvent& dash);  // any number of times with the same result

}
