#pragma once

#include "engine/data/List.h"

struct Milestone;
struct MonthlyPassEventUserProgress;
struct SkyDashEventUserProgress;
struct StampCollectionEventUserProgress;

// How an event's progress looks once a returning player was given its rewards without a show.
namespace LapserGiftV2Helper {

void MarkAllMilestonesAsClaimed(MonthlyPassEventUserProgress& progress);
void MarkCompletedSkyDashMilestonesAsClaimed(SkyDashEventUserProgress& progress, const List<Milestone>& milestones);
void ClaimStampCollectionPackRewards(StampCollectionEventUserProgress& progress);

}
