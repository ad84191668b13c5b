#include <fmt/format.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationIntentData.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/events/IsOneOf.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Notifications.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace Constants::Event;
namespace Reminders = Constants::EventNotification;

namespace {

NotificationName GetNotificationNameByEventId(const std::string& id) {
    if (IsOneOf(id, {ZuziruzUzazu::Id, ZuziruzUzazuV3::Id})) return NotificationName::ZUZIRUZ_UZAZU;
    if (IsOneOf(id, {VozudChallenge::Id, VozudChallengeV2::Id})) return NotificationName::VOZUD_CHALLENGE;
    return NotificationName::TIME_BASED_NOTIFICATION;
}

DateTime DeliveryOf(const Reminders::Content& content, DateTime start, DateTime end) {
    if (content.sendBeforeEventStartTimeInHour != -1) return start.AddHours(-content.sendBeforeEventStartTimeInHour);
    if (content.sendBeforeEventEndTimeInHour != -1) return end.AddHours(-content.sendBeforeEventEndTimeInHour);
    return content.sendAfterEventStartTimeInMinutes != -1 ? start.AddMinutes(content.sendAfterEventStartTimeInMinutes)
                                                          : DateTime::Min;
}

void Send(const std::string& id, const Reminders::Content& content, DateTime delivery) {
    const NotificationIntentData intent{.notificationName = GetNotificationNameByEventId(id), .titleLocalizeKey = content.key};
    const bool isTopBar = intent.notificationName == NotificationName::ZUZIRUZ_UZAZU;
    NotificationConsole::Instance->SendNotificationV2(
        content.title, content.message, delivery, std::nullopt, false, "", "",
        isTopBar ? Constants::IconIdentifier::ZUZIRUZ_UZAZU : Constants::IconIdentifier::APP_ICON, ToJson(intent), true);
}

std::string TextOf(DateTime time) { return time.ToText(Constants::Time::Format::DATE_TIME); }
bool IsNoTime(DateTime time) { return time == DateTime::Min || time == DateTime::Max; }

}

void EventManager::ScheduleEventNotification(const IEvent& event) {
    const auto table = Reminders::eventNotificationContents();
    const auto entry = std::ranges::find(table, event.Id, &Reminders::EventContents::id);
    if (entry == table.end() || !event.IsEnabled || event.LevelStart > ServerDataConfig::CurrentLevelIndex()) return;

    const std::string key = fmt::format("notif_{}_{}", event.Id, NameOf(event.StartDay));
    DateTime start = event.GetEventStartTime(), end = event.GetEventEndTime();
    if (IsNoTime(start) || IsNoTime(end))
        return AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                              {.kingdom = "ScheduleEventNotification",
                                               .phylum = key,
                                               .analyticsClass = TextOf(start),
                                               .order = TextOf(end),
                                               .family = TextOf(EventClock::Now().Date()),
                                               .value2 = static_cast<float>(AnalyticsSDK::Now())});

    const DateTime now = event.Now();
    if (end < now) start = start.AddDays(7), end = end.AddDays(7);
    if (Preferences::GetText(key) == TextOf(end)) return;
    for (const Reminders::Content& content : entry->eventNotificationContents)
        if (const DateTime delivery = DeliveryOf(content, start, end); delivery > now)
            Send(event.Id, content, delivery.ToUtc().ToLocal());
    Preferences::SetText(key, TextOf(end));
}
