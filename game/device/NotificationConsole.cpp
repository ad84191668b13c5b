/*
 * Puts reminders into the device's schedule through GameNotificationsManagerV2 and writes them
 * anew when the language changes. Each request ends in SendNotificationV2, which drops it without
 * a report if sending is not possible or the time is too near. A reminder carries its intent as
 * JSON, and the title key in it is what later lets Relocalize find the texts in the new language.
 * OnStart must have begun the manager's initialization before anything can be sent.
 */
#include "game/device/NotificationConsole.h"

#include <charconv>

#include "engine/data/Json.h"
#include "engine/outside/LocalNotifications.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/DeviceFailure.h"
#include "game/device/GameNotificationsManagerV2.h"
#include "game/foundation/Persist.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"

COMPONENT(NotificationConsole);

void NotificationConsole::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void NotificationConsole::OnStart() {
    using namespace LocalNotifications;
    RegisterChannel({NameOf(NotificationChannelIds::DEFAULT), "Default Notification", "Default Notification"});
    RegisterChannel(
        {NameOf(NotificationChannelIds::PRIORITY), "Priority Channel", "High priority notifications", Importance::High});
    Run(manager->Initialize());
}

bool NotificationConsole::IsSwitchedOn() { return FirebaseData::ConstantData()->NotificationVersion == 2; }
// Both are needed: until the manager is initialized, requests are dropped and not queued, so a
// sender must come after that.
bool NotificationConsole::CanSend() const { return manager->Initialized && IsSwitchedOn(); }

void NotificationConsole::Initilize() { manager->OnForegrounding(); }
void NotificationConsole::CancelNotificationsByName(NotificationName name) { manager->CancelNotificationsByName(name); }
void NotificationConsole::CancelAllNotifications() { manager->CancelAllNotifications(); }
const std::vector<PendingNotification>& NotificationConsole::GetPendingNotifications() const {
    return manager->PendingNotifications;
}

// ---- Sending ----

template <class Enum>
static std::optional<Enum> ByExactName(const std::string& name) {
    // The name found is compared with the one given, so a match that ByName accepts in another
    // spelling counts as none.
    const std::optional<Enum> value = ByName<Enum>(name);
    return value && NameOf(*value) == name ? value : std::nullopt;
}

// It may be given by its name or by its number.
static std::string ChannelOf(const std::string& id) {
    // The whole text must be a number: "1" is taken as one, while "1x" stops early and is looked
    // up by name. An empty or unknown name ends as PRIORITY.
    int number = 0;
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), number);
    if (error == std::errc() && end == id.data() + id.size()) return NameOf(NotificationChannelIds(number));
    return NameOf(ByExactName<NotificationChannelIds>(id).value_or(NotificationChannelIds::PRIORITY));
}

static bool IsTooSoon(DateTime time) { return time < DateTime::Now().AddMinutes(1); }

void NotificationConsole::SendNotificationV2(const std::string& title, const std::string& body, DateTime deliveryTime,
                                             std::optional<int> /*badgeNumber*/, bool reschedule, const std::string& channelId,
                                             const std::string& smallIcon, const std::string& largeIcon, const std::string& data,
                                             bool saveToFile) {
    if (!CanSend() || IsTooSoon(deliveryTime)) return;
    const GameNotification notification{
        .Title = title, .Body = body, .Data = data, .SmallIcon = smallIcon, .LargeIcon = largeIcon};
    manager->Schedule({notification, deliveryTime, reschedule}, ChannelOf(channelId));
    // Writing the file is left to the caller's choice so that a batch can do it once at the end,
    // as the change of language does.
    if (saveToFile) manager->SavePendingNotificationsToFile();
}

void NotificationConsole::SendSlotNotification(const std::string& title, const std::string& description, DateTime timeSlot,
                                               const std::string& icon, const std::string& channel,
                                               const std::string& titleLocalizeKey) {
    // Without the key in the intent, the reminder would keep its old texts after a change of
    // language.
    const NotificationIntentData intent{.notificationName = NotificationName::SLOT_NOTIFICATION,
                                        .titleLocalizeKey = titleLocalizeKey};
    SendNotificationV2(title, description, timeSlot, {}, false, channel, "", icon, ToJson(intent), true);
}

// ---- Another language ----

std::optional<LocalizedNotificationText> NotificationConsole::GetLocalizedTexts(const std::string& titleKey) {
    constexpr std::string_view ofTitle = "_TITLE";
    std::string messageKey = titleKey;
    // A key without "_TITLE" stays as it is, so title and message are then the same text.
    if (const size_t at = messageKey.find(ofTitle); at != std::string::npos) messageKey.replace(at, ofTitle.size(), "_MESSAGE");
    const auto title = ByExactName<Localize>(titleKey), message = ByExactName<Localize>(messageKey);
    if (!title || !message) return {};
    return LocalizedNotificationText{LocalizationData::GetLocalizedString(*title),
                                     LocalizationData::GetLocalizedString(*message)};
}

void NotificationConsole::UpdateAllNotificationsWithLocalization() {
    if (!Instance || Instance->GetPendingNotifications().empty() || !Instance->CanSend()) return;
    // Loops over a copy, because Relocalize cancels and schedules through the manager that owns
    // the list, which could invalidate the loop. The try is inside the loop so that one failure
    // does not keep the others in the old language.
    for (const PendingNotification& pending : std::vector(Instance->GetPendingNotifications())) try {
            Instance->Relocalize(pending);
        } catch (...) {
            ReportDeviceFailure("NotificationConsole.UpdateAllNotificationsWithLocalization");
        }
    Instance->manager->SavePendingNotificationsToFile();
}

// One that can't be sent again as it was stays in the old language.
void NotificationConsole::Relocalize(const PendingNotification& pending) {
    const auto intent = pending.Notification.Intent();
    // Checked before anything is cancelled: SendNotificationV2 would drop a time that is too near,
    // and the old reminder would be gone by then. Those without an intent or a key have no texts
    // to look up.
    if (IsTooSoon(pending.DeliveryTime) || !intent || intent->titleLocalizeKey.empty()) return;
    const auto texts = GetLocalizedTexts(intent->titleLocalizeKey);
    if (!texts)
        return AnalyticsSDK::LogException(std::runtime_error("LocalizedTexts is null"), "local", intent->titleLocalizeKey,
                                          "UpdateAllNotificationsWithLocalization");
    // Only its sender knew what to fill in.
    if ((texts->Title + texts->Message).find("{0}") != std::string::npos) return;
    // Channel and icons are not in our file, but the device has them.
    const auto old = LocalNotifications::Find(pending.Notification.Id.value_or(0));
    if (!old) return;
    // From here on the old one is gone, so every reason to give up has to be tested above. The
    // data goes along unchanged, which keeps the key for the next change of language.
    manager->CancelNotification(old->Id);
    SendNotificationV2(texts->Title, texts->Message, pending.DeliveryTime, pending.Notification.BadgeNumber, pending.Reschedule,
                       old->Channel, old->SmallIcon, old->LargeIcon, pending.Notification.Data, false);
}
