/*
 * Plans the reminders for the coming days from the remote slots, sends those for the first hour,
 * and reports push messages that opened the app. ScheduleLocalNotifications replaces the whole
 * plan and notes the day and the state of the castle it was made for. OnPause compares these notes
 * with the present when the player leaves and plans again if either has changed. On the way back
 * it looks at the launch data instead. NotificationConsole does the sending, so its Instance must
 * exist before anything is planned.
 */
#include "game/device/NotificationManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/data/Json.h"
#include "engine/outside/PushMessages.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/DeviceFailure.h"
#include "game/device/NotificationConsole.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Notifications.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/PushNotificationData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/NotificationSlotContentItem.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(NotificationManager);

void NotificationManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

// ---- The coming days ----

// These speak of stars and of what to build next.
static constexpr std::string_view CallsToBuild[] = {"D1_SLOT_0_TITLE", "D1_SLOT_2_TITLE", "D3_SLOT_0_TITLE", "D4_SLOT_0_TITLE",
                                                    "D5_SLOT_0_TITLE"};

// Without a ServerConfig the castle counts as not built, so the calls to build are kept.
static bool IsCastleBuilt() {
    using namespace ServerDataConfig;
    return ServerConfig::Instance && IsAreaNeedToUnlocked() && !IsNextAreaAvailable(CurrentAreaUnlockedIndex());
}

// A slot that makes no sense is reported and left out.
static bool ScheduleSlot(int day, int index, DateTime date, const FirebaseData::NotificationSlot& slot) {
    // Day 3 and index 1 give "D3_SLOT_1_TITLE". The index is the slot's place in its list, so
    // moving a slot in the config also changes its texts.
    const std::string key = fmt::format("D{0}_SLOT_{1}_TITLE", day, index);
    if (IsCastleBuilt() && std::ranges::count(CallsToBuild, key) > 0) return false;
    const auto leaveOut = [&](const std::string& why, const char* tag) {
        AnalyticsSDK::LogException(std::runtime_error(why), tag, key);
        return false;
    };
    // The slot holds only hours and minutes, such as "0930", so the date is put before it and both
    // are read as local time.
    const auto moment = DateTime::Parse(date.ToText("yyyy-MM-dd ") + slot.Time, "yyyy-MM-dd HHmm", DateTime::Kind::Local);
    if (!moment) return leaveOut("\"" + slot.Time + "\" is no time of day", "NotificationManager.ScheduleSlot");
    const auto texts = NotificationConsole::GetLocalizedTexts(key);
    if (!texts) return leaveOut("There are no texts for " + key, "GetNotificationParsedValue");
    // A time that has passed is normal for a slot of day 0, so it is skipped without a report.
    if (*moment <= DateTime::Now()) return false;
    NotificationConsole::Instance->SendSlotNotification(texts->Title, texts->Message, *moment, slot.Icon, slot.Channel, key);
    return true;
}

void NotificationManager::ScheduleLocalNotifications() {
    if (!NotificationConsole::IsSwitchedOn()) return;
    // Cancels the earlier plan first, as planning again would otherwise leave each slot scheduled
    // twice. Only slot notifications are touched; those of the first hour stay.
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::SLOT_NOTIFICATION);
    const DateTime today = DateTime::Today();
    // OnPause reads these two. As long as plannedOn_ is empty, it does not plan by itself, so the
    // first plan has to come from a call to this method.
    plannedOn_ = today;
    isPlannedForBuilder_ = !IsCastleBuilt();
    int count = 0;
    // A set, because several slots may fall on one day: three slots on days 1, 1 and 3 are
    // reported as a count of 3 over 2 days.
    std::set<int> days;
    for (const auto& item : FirebaseData::GetNotificationSlotContents())
        for (int index = 0; item && index < item->Slots.Count(); ++index)
            if (ScheduleSlot(item->Day, index, today.AddDays(item->Day), item->Slots[index])) {
                ++count;
                days.insert(item->Day);
            }
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::NOTIF, {.kingdom = Words::Notification::SLOT_SCHEDULED,
                                                                       .phylum = Words::Notification::LOCAL,
                                                                       .analyticsClass = Words::Notification::FUTURE,
                                                                       .value = count,
                                                                       .value2 = float(days.size())});
}

// ---- The first hour ----

void NotificationManager::ScheduleFirstOpenNotif() {
    // The first content gets key 1 and any later one key 2. The texts sent now are those of the
    // content; the key serves to replace them when the language changes.
    bool isFirst = true;
    for (const auto& content : Constants::NotificationContent::FirstAppLaunch()) {
        const char* key =
            std::exchange(isFirst, false) ? "FIRST_LAUNCH_NOTIFICATION_1_TITLE" : "FIRST_LAUNCH_NOTIFICATION_2_TITLE";
        const NotificationIntentData intent{.notificationName = NotificationName::FIRST_APP_OPEN, .titleLocalizeKey = key};
        NotificationConsole::Instance->SendNotificationV2(
            content.title, content.message, DateTime::Now().AddSeconds(content.timeInSeconds), {}, false, "PRIORITY", "",
            Constants::IconIdentifier::APP_ICON, ToJson(intent), true);
    }
}

void NotificationManager::ClearFirstOpenNotif() {
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::FIRST_APP_OPEN);
}

// ---- Push messages ----

void NotificationManager::OnPause(bool paused) {
    if (!paused) return CheckIntentDataDirectly();
    // The app may live for many days, and the reminders tell how long the player has been away and what there is to do.
    if (plannedOn_ && (plannedOn_ != DateTime::Today() || isPlannedForBuilder_ == IsCastleBuilt())) ScheduleLocalNotifications();
}

void NotificationManager::CheckIntentDataDirectly() try {
    // Cleared before any early return, so that afterwards it names a push only if this very check
    // has reported one.
    LastProcessedPushId.clear();
    const auto data = PushMessages::LaunchExtra(Constants::NoticationKeys::DATA);
    if (!data) return;
    const auto push = FromJson<PushNotificationData>(*data);
    // The launch data can still be there at the next return to the app, so the id is compared to
    // keep one push from being reported twice.
    if (push.id == previousPushNotifId) return;
    LogPush(Words::Notification::RECEIVED, push);
    LogPush(Words::Notification::CLICKED, push);
    // Set only after both reports, so a message that fails to parse does not count as handled.
    previousPushNotifId = LastProcessedPushId = push.id;
} catch (...) {
    ReportDeviceFailure("NotificationManager.CheckIntentDataDirectly");
}

void NotificationManager::LogPush(const char* kingdom, const PushNotificationData& push) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::NOTIF, {.kingdom = kingdom,
                                                                       .phylum = Words::Notification::PUSH,
                                                                       .order = push.id,
                                                                       .value2 = float(DateTime::UtcNow().ToUnixSeconds()),
                                                                       .value3 = push.title + ";" + push.body + ";;"});
}
