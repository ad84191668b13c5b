#pragma once

#include <optional>
#include <string>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventRewardCollectionType.h"
#include "game/rewards/Reward.h"

// What the stamp collection tells analytics. Its records name the round ("bc", or "gc" for the grand collection) as their order
// and the season's start as their family.
namespace StampAnalytics {

using Number = std::optional<int>;
using Text = AnalyticsSDK::Text;

std::string GetCollectionEventId();  // empty while none runs
std::string GetCollectionEventStartDate();

// With the event's type as its phylum
void Log(std::string_view eventName, const std::string& kingdom, Text analyticsClass = {}, Number value = {}, Text value3 = {});

void LogEventStart(bool isAuto);
void LogEventEnd(bool isAuto);
void LogFtueEvent(const std::string& ftueStage);
void LogMilestoneCompleteEvent(const std::string& packId, int order);
void LogRewardsClaimed(const List<Reward>& rewards, EventRewardCollectionType type);  // of a pack or the collection

}
