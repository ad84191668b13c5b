#pragma once

#include <optional>
#include <string>

#include "game/events/EventRewardCollectionType.h"

struct IEvent;

// What all live events tell analytics, in the same words.
namespace EventAnalytics {

using Number = std::optional<int>;

// ---- Its life ----
void LogEventStart(const IEvent& event, int startCount = 0, Number value2 = {}, bool isServerStart = false);
void LogEventFailed(const IEvent& event);
void LogMilestoneCompletedEvent(const IEvent& event, Number milestone);
void LogEventEnd(const IEvent& event, const std::string& completedBy, Number lastMilestone, Number value2 = {},
                 bool isServerEnd = false, std::optional<std::string> value3 = {});
void LogEventEndWithoutLevel(const IEvent& event, const std::string& completedBy, Number lastMilestone, Number value2 = {},
                             bool isServerEnd = false, std::optional<std::string> value3 = {});

// ---- What flies into its icon, and what it pays ----
void LogDooberCollected(const IEvent& event, bool isMilestoneComplete, const std::string& activePower);
void LogDooberCollected(const IEvent& event, const std::string& dooberName, int dooberCount, Number totalValue, Number milestone);
void LogRewardSkipped(const IEvent& event, const std::string& rewardName, int rewardQuantity,
                      const std::string& skippedEventStartTime);

struct Claim {
    std::string rewardName;
    int rewardCount = 0;
    EventRewardCollectionType type = EventRewardCollectionType::AdHoc;
    int totalCount = 0;  // what the player has of it afterwards
    std::optional<float> addtionalInfo;
};
void LogRewardClaimedEconomy(const IEvent& event, const Claim& claim, Number milestone);
void LogRewardClaimedEconomyStamp(const std::string& phylum, const std::string& analyticsClass, const Claim& claim,
                                  Number milestone);
void LogRewardClaimedEconomyForLevels(const std::string& levelDifficulty, const Claim& claim);

// ---- Its screens ----
void LogXLEventStartViewed(const IEvent& event);
void LogEventProgressUIViewed(const IEvent& event);
void LogEventProgressUIViewedWithMilestone(const IEvent& event, Number milestone, bool addClass);
void LogEventProgressUIClosed(const IEvent& event);
void LogEventProgressInfoClicked(const IEvent& event, Number milestone);
void LogEventProgressInfoClickedWithoutClass(const IEvent& event, Number milestone);
void LogEventProgressMilestoneClicked(const std::string& eventId, const std::string& eventStartTime, int currentMilestone);
void LogEventInfoViewViewed(const IEvent& event);
void LogEventInfoViewViewedWithMilestone(const IEvent& event, Number milestone);
void LogEventInfoViewCTAClicked(const IEvent& event, const std::string& buttonName);
void LogEventInfoViewCTAClickedWithMilestone(const IEvent& event, const std::string& buttonName, Number milestone, bool addClass);

std::string TagOf(const IEvent& event);                   // "011_2"
std::string GetEventCycleCountInfo(const IEvent& event);  // "n_1", "xl_2"; empty for an event that has one run only
std::string GetCollectionCycleInfo();                     // of the stamps: "bc", "gc"

}
