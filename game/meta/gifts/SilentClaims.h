#pragma once

#include <string>

#include "engine/data/List.h"

struct Milestone;
struct MonthlyPassEventUserProgress;
struct SkyDashEventUserProgress;

// What each live event does for a player who was away for long: it pays without a show what it still owes them, and keeps back
// the popups that would be no news to them. Each stands in its event's folder.
namespace LapserGiftV2Helper {

// They tell whether there was anything.
bool GrantZerirarCastleRewardSilently();
bool GrantMonthlyPassRewardsSilently();
bool GrantSkyDashRewardsSilently();
bool GrantStampCollectionRewardsSilently();

void SuppressSkyDashXLStartPopups();
void SuppressJigsawXLStartPopups();
void SuppressJigsawLastChance();

// ---- For them ----

bool Grant(const List<Milestone>& rewards);  // and reports it; false when there are none
void LogSilentRewardEconomy(const std::string& rewardName, int rewardQuantity);

// ---- How an event's progress looks afterwards ----

void MarkAllMilestonesAsClaimed(MonthlyPassEventUserProgress& progress);
void MarkCompletedSkyDashMilestonesAsClaimed(SkyDashEventUserProgress& progress, const List<Milestone>& milestones);

}
