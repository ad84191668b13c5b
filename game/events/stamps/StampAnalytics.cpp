#include "game/events/stamps/StampAnalytics.h"

#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

namespace StampAnalytics {

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
namespace Home = Words::Home;

static const Shared<StampCollectionEventUserProgress>& Progress() { return EventManager::AllProgress().StampCollection; }

static Shared<StampCollectionEvent> BoundEvent() {
    const auto& album = StampCollectionEventController::Instance;
    return album ? album->GetStampCollectionEvent() : nullptr;
}

std::string GetCollectionEventId() { return BoundEvent() ? BoundEvent()->Id : ""; }
std::string GetCollectionEventStartDate() { return Progress() ? Progress()->EventStartTimeInUTCString : ""; }

void Log(std::string_view eventName, const std::string& kingdom, Text analyticsClass, Number value, Text value3) {
    const bool isGrand = Progress() && Progress()->IsGrandCollectionRunning;
    AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = kingdom,
                                               .phylum = Constants::Event::StampCollection::Id,
                                               .analyticsClass = analyticsClass,
                                               .order = isGrand ? Words::GRAND_COLLECTION : Words::BASE_COLLECTION,
                                               .family = Progress() ? Text(GetCollectionEventStartDate()) : Text(),
                                               .value = value,
                                               .value3 = value3});
}

void LogEventStart(bool isAuto) {
    Log(Events::EVENT_START, isAuto ? Home::SERVER : Home::PLAYER, isAuto ? Words::AUTO : Words::MANUAL);
}

void LogEventEnd(bool isAuto) {
    Log(Events::EVENT_END, isAuto ? Home::SERVER : Home::PLAYER, isAuto ? Home::TIME_COMPLETE : Home::ALL_MILESTONE_COMPLETE,
        Progress() ? Number(Progress()->CurrentCompletedPacks) : Number());
}

void LogFtueEvent(const std::string& ftueStage) { Log(Events::FTUE, ftueStage); }

void LogMilestoneCompleteEvent(const std::string& packId, int order) {
    Log(Events::EVENT, Home::MILESTONE_COMPLETE, packId, order);
}

void LogRewardsClaimed(const List<Reward>& rewards, EventRewardCollectionType type) {
    if (!BoundEvent()) return;
    for (const Reward& reward : rewards)
        EventAnalytics::LogRewardClaimedEconomy(
            *BoundEvent(), {reward.Name, reward.Quantity, type, EventManager::GetRewardCurrentCount(reward.Name), 0.0f},
            Progress()->CurrentCollectedStamps);
}

}
