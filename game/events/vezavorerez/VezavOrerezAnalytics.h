#pragma once

#include <string_view>

#include "engine/data/Shared.h"
#include "game/analytics/AnalyticsSDK.h"

struct VezavOrerezEventUserProgress;

namespace VezavOrerezAnalytics {

// ---- Events of a level. In the league thirteen of them go by a twin's name, and their order tells its week and round. ----

void LogActivityWithEocFallback(std::string_view normalAction, EventProperties props);
void LogEconomyWithEocFallback(std::string_view normalAction, std::string_view currency, std::string_view transaction,
                               EventProperties props, bool isPriority = false, bool shouldFlushEvent = false);

// ---- The league's own ----

int GetEocVersionId(const Shared<VezavOrerezEventUserProgress>& progress);  // the number of its week
int GetEocVersionIdFromController();

void LogEocPopupViewed(int weekNumber, const std::string& entryPoint);
void LogOptIn(int weekNumber, int leaderboardSize);
void LogLeaderboardViewed(int weekNumber, int currentRank, float currentShields, const std::string& previousScreen);
void LogResultsViewed(int weekNumber, int finalRank, float finalShields);
void LogClaimRewards(int weekNumber, int finalRank, float secondsToClaim, const std::string& nextDestination);
void LogRewardGranted(const Shared<VezavOrerezEventUserProgress>& progress, const std::string& rewardName, int rewardCount,
                      int balanceAfter);
void LogShieldDoober(const Shared<VezavOrerezEventUserProgress>& progress, int shieldsThisRound, int cumulativeShields,
                     int roundNumberJustWon, int attemptNumber);

}
