#include "game/events/EventAnalytics.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/rewards/RewardHelper.h"

namespace EventAnalytics {

using AnalyticsSDK::LogActivityEvent, AnalyticsSDK::Text;
using namespace Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
namespace Home = Words::Home;

namespace {

constexpr auto EventInfo = Words::ScreenName::EVENT_INFO;

std::string StartOf(const IEvent& event) { return event.UserProgress ? event.UserProgress->EventStartTimeInUTCString : ""; }
std::string Level() { return std::to_string(ServerDataConfig::CurrentLevelIndex()); }
std::string TextOf(Number number) { return number ? std::to_string(*number) : ""; }
const char* Who(bool isServer) { return isServer ? Home::SERVER : Home::PLAYER; }

// Most records name the event as their phylum and its start as their family.
EventProperties About(const IEvent& event, const char* kingdom, Text analyticsClass = {}, Text order = {}, Number value = {},
                      std::optional<float> value2 = {}, Text value3 = {}) {
    return {.kingdom = kingdom,
            .phylum = TagOf(event),
            .analyticsClass = analyticsClass,
            .order = order,
            .family = StartOf(event),
            .value = value,
            .value2 = value2,
            .value3 = value3};
}

void LogTap(const IEvent& event, const char* kingdom, Text analyticsClass, Text order, Number milestone) {
    LogActivityEvent(UI_ACTION, About(event, kingdom, analyticsClass, order, milestone, {}, Words::BUTTON_CLICK));
}

void LogClaim(const char* kingdom, Text phylum, Text analyticsClass, Text order, Text family, const Claim& claim) {
    AnalyticsSDK::LogEconomyEvent(REWARD_GRANTED, claim.rewardName, Home::EARN,
                                  {.kingdom = kingdom,
                                   .phylum = phylum,
                                   .analyticsClass = analyticsClass,
                                   .order = order,
                                   .family = family,
                                   .value = claim.rewardCount,
                                   .value2 = claim.addtionalInfo,
                                   .value3 = NameOf(claim.type),
                                   .totalValue = claim.totalCount});
}

template <class Progress>
std::string CycleOf(const IEvent& event) {
    const auto run = event.UserProgress.As<Progress>();
    return run ? fmt::format("{}_{}", run->IsXLVersionRunning ? "xl" : "n", run->RestartCount) : "";
}

}

std::string TagOf(const IEvent& event) {
    const int instance = event.UserProgress ? event.UserProgress->EventInstanceId : 0;
    return instance == 0 ? event.Id : fmt::format("{}_{}", event.Id, instance);
}

// Its record is of one of these kinds at most.
std::string GetEventCycleCountInfo(const IEvent& event) {
    return CycleOf<JigsawPuzzleEventUserProgress>(event) + CycleOf<SkyDashEventUserProgress>(event) +
           CycleOf<MonthlyPassEventUserProgress>(event);
}

std::string GetCollectionCycleInfo() {
    const auto& album = EventManager::AllProgress().StampCollection;
    return !album ? "" : album->IsGrandCollectionRunning ? Words::GRAND_COLLECTION : Words::BASE_COLLECTION;
}

// ---- Its life ----

void LogEventStart(const IEvent& event, int startCount, Number value2, bool isServerStart) {
    LogActivityEvent(EVENT_START, About(event, Who(isServerStart), NameOf(event.StartType), GetEventCycleCountInfo(event),
                                        startCount == 0 ? Number() : startCount, value2));
}

void LogEventFailed(const IEvent& event) { LogActivityEvent(EVENT_FAILED, About(event, Home::PLAYER)); }

void LogMilestoneCompletedEvent(const IEvent& event, Number milestone) {
    LogActivityEvent(EVENT, {.kingdom = Home::MILESTONE_COMPLETE,
                             .phylum = event.Id,
                             .order = GetEventCycleCountInfo(event),
                             .family = StartOf(event),
                             .value = milestone});
}

void LogEventEnd(const IEvent& event, const std::string& completedBy, Number lastMilestone, Number value2, bool isServerEnd,
                 Text value3) {
    LogActivityEvent(EVENT_END, About(event, Who(isServerEnd), completedBy, Level(), lastMilestone, value2, value3));
}

void LogEventEndWithoutLevel(const IEvent& event, const std::string& completedBy, Number lastMilestone, Number value2,
                             bool isServerEnd, Text value3) {
    LogActivityEvent(EVENT_END,
                     About(event, Who(isServerEnd), completedBy, GetEventCycleCountInfo(event), lastMilestone, value2, value3));
}

// ---- What flies into its icon, and what it pays ----

void LogDooberCollected(const IEvent& event, bool isMilestoneComplete, const std::string& activePower) {
    LogActivityEvent(EVENT, About(event, Home::DOOBER_COLLECTED, isMilestoneComplete ? "True" : "False", activePower,
                                  event.DooberPriorityScore));
}

void LogDooberCollected(const IEvent& event, const std::string& dooberName, int dooberCount, Number totalValue,
                        Number milestone) {
    AnalyticsSDK::LogEconomyEvent(DOOBER_COLLECTED, dooberName, Home::EARN,
                                  {.kingdom = Home::EVENT,
                                   .phylum = TagOf(event),
                                   .analyticsClass = StartOf(event),
                                   .order = GetEventCycleCountInfo(event),
                                   .family = TextOf(milestone),
                                   .value = dooberCount,
                                   .totalValue = totalValue});
}

void LogRewardSkipped(const IEvent& event, const std::string& rewardName, int rewardQuantity,
                      const std::string& skippedEventStartTime) {
    LogActivityEvent(REWARD_SKIPPED, About(event, Home::EVENT, skippedEventStartTime, rewardName, rewardQuantity));
}

void LogRewardClaimedEconomy(const IEvent& event, const Claim& claim, Number milestone) {
    LogClaim(Home::EVENT, TagOf(event), StartOf(event), GetEventCycleCountInfo(event), TextOf(milestone), claim);
}

void LogRewardClaimedEconomyStamp(const std::string& phylum, const std::string& analyticsClass, const Claim& claim,
                                  Number milestone) {
    LogClaim(Home::EVENT, phylum, analyticsClass, {}, TextOf(milestone), claim);
}

void LogRewardClaimedEconomyForLevels(const std::string& levelDifficulty, const Claim& claim) {
    const bool isEnvelope = RewardHelper::IsRewardTypeStampEnvelope(claim.rewardName);
    LogClaim(Home::LEVEL, levelDifficulty, {}, isEnvelope ? GetCollectionCycleInfo() : "", isEnvelope ? claim.rewardName : "",
             claim);
}

// ---- Its screens ----

void LogXLEventStartViewed(const IEvent& event) {
    const bool isPass = event.Id == Constants::Event::MonthlyPass::Id;
    LogActivityEvent(UI_VIEWED, About(event, Home::EVENT_START, {}, isPass ? "xl_2" : GetEventCycleCountInfo(event)));
}

void LogEventProgressUIViewed(const IEvent& event) {
    AnalyticsSDK::LogUIViewedEvent(Home::EVENT_PROGRESS, {.phylum = TagOf(event),
                                                          .analyticsClass = NameOf(event.ProgressScreenDisplay),
                                                          .order = Level(),
                                                          .family = StartOf(event)});
}

void LogEventProgressUIViewedWithMilestone(const IEvent& event, Number milestone, bool addClass) {
    AnalyticsSDK::LogUIViewedEvent(Home::EVENT_PROGRESS,
                                   {.phylum = TagOf(event),
                                    .analyticsClass = addClass ? NameOf(event.ProgressScreenDisplay) : Text(),
                                    .family = StartOf(event),
                                    .value = milestone});
}

void LogEventProgressUIClosed(const IEvent& event) {
    AnalyticsSDK::LogUIClosedEvent(Home::EVENT_PROGRESS, {.phylum = TagOf(event), .family = StartOf(event)});
}

void LogEventProgressInfoClicked(const IEvent& event, Number milestone) {
    LogTap(event, Home::EVENT_PROGRESS, Home::INFORMATION, {}, milestone);
}
void LogEventProgressInfoClickedWithoutClass(const IEvent& event, Number milestone) {
    LogTap(event, Home::EVENT_PROGRESS, {}, {}, milestone);
}

void LogEventProgressMilestoneClicked(const std::string& eventId, const std::string& eventStartTime, int currentMilestone) {
    LogActivityEvent(UI_ACTION, {.kingdom = Home::EVENT_PROGRESS,
                                 .phylum = eventId,
                                 .family = eventStartTime,
                                 .value = currentMilestone,
                                 .value3 = Words::BUTTON_CLICK});
}

void LogEventInfoViewViewed(const IEvent& event) { LogActivityEvent(UI_VIEWED, About(event, EventInfo, {}, Level())); }
void LogEventInfoViewViewedWithMilestone(const IEvent& event, Number milestone) {
    LogActivityEvent(UI_VIEWED, About(event, EventInfo, {}, {}, milestone));
}
void LogEventInfoViewCTAClicked(const IEvent& event, const std::string& buttonName) {
    LogTap(event, EventInfo, buttonName, Level(), {});
}
void LogEventInfoViewCTAClickedWithMilestone(const IEvent& event, const std::string& buttonName, Number milestone,
                                             bool addClass) {
    LogTap(event, EventInfo, addClass ? buttonName : Text(), {}, milestone);
}

}
