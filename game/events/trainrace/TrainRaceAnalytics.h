#pragma once

#include <string>

struct TrainRaceEvent;

// What analytics hear of the train race; nothing while none runs. The ends of stations and runs it learns of by itself.
namespace TrainRaceAnalytics {

enum class EntryTrigger { OncePerSession = 1, EveryNLevels, BetweenStage, ManualDashboard };
enum class ProgressTrigger { Delay = 1, NearWinBudget, NearLossBudget, ManualDashboard };

void LogEntryPopupViewed(int stageIndex, EntryTrigger trigger);
void LogEntryPopupAction(int stageIndex, float secondsToTap, bool accepted);
void LogProgressPopupViewed(int stageIndex, ProgressTrigger trigger, const std::string& scoreSnapshot);
void LogEndPopupViewed(int stageIndex, bool isWin);
void LogTicketDoober(int ticketsThisLevel, int cumulativeInStage);
void LogRewardGranted(const std::string& rewardName, int quantity, int balanceAfter, int stageIndex);

// ---- The runs of a window are numbered in the record; saving is up to the caller ----

void EnsureRunWindow(const TrainRaceEvent& race);
void NoteStageReached(const TrainRaceEvent& race, int stageIndex);
void IncrementRunAfterLossCooldown(const TrainRaceEvent& race);

}
