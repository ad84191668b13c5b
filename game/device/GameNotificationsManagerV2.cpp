/*
 * Schedules local notifications with the system and mirrors them in PendingNotifications, which is
 * saved to a file so that it survives restarts. Initialize must come first: it subscribes to
 * deliveries, reads the file and looks for a notification that was tapped. Schedule adds an entry
 * under the id that the system returns, and the cancelling methods remove entries from both the
 * system and the list. Deliveries in the foreground and taps meet in Arrive, which drops the
 * entry, reports it with its planned time and saves. The id last tapped is remembered so that the
 * same notification isn't reported twice.
 */
#include "game/device/GameNotificationsManagerV2.h"

#include <fmt/format.h>

#include <set>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/outside/LocalNotifications.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Notifications.h"

COMPONENT(GameNotificationsManagerV2);

namespace Words = Constants::AnalyticsConstants;
using enum NotificationName;

static void Report(const EventProperties& properties) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::NOTIF, properties);
}

// A title "Hi" and body "Play" without a channel, planned for 18:30, give "Hi;Play;null;1830";
// without a time the text ends in the semicolon.
static std::string Describe(const GameNotification& notification, std::optional<DateTime> time,
                            std::string_view channel = "null") {
    return fmt::format("{};{};{};{}", notification.Title, notification.Body, channel, time ? time->ToText("HHmm") : "");
}

static bool IsPast(const PendingNotification& pending) { return pending.DeliveryTime <= DateTime::Now(); }

Task<> GameNotificationsManagerV2::Initialize() {
    // The flag is set in the same step that tests it, since OnForegrounding below returns at once
    // while it is false.
    if (std::exchange(Initialized, true)) throw std::logic_error("NotificationsManager already initialized.");
    LocalNotifications::Delivered.Add(this, &GameNotificationsManagerV2::OnNotificationReceived);
    OnForegrounding();
    CheckLastNotificationOnForeground();
    // Asked last, so the list and an earlier tap are dealt with before waiting for the answer.
    co_await LocalNotifications::RequestPermission();
}

// ---- The file ----

void GameNotificationsManagerV2::OnForegrounding() try {
    if (!Initialized) return;
    LocalNotifications::ClearTray();
    const std::optional<std::string> stored = Files::Read(PendingNotificationsFile::Name);
    // Cleared only after the read, so a read that throws leaves the list in memory as it was,
    // while a file that doesn't exist gives an empty list.
    PendingNotifications.clear();
    if (stored) PendingNotifications = PendingNotificationsFile::Deserialize(*stored);
    std::erase_if(PendingNotifications, IsPast);
    SavePendingNotificationsToFile();
} catch (const FileError& error) {
    Log::Error("The pending notifications can't be read: {}", error.what());
}

void GameNotificationsManagerV2::SavePendingNotificationsToFile() try {
    // Works on a copy: entries that are due leave the file but stay in memory, where Arrive can
    // still find their planned time.
    std::vector<PendingNotification> future = PendingNotifications;
    std::erase_if(future, IsPast);
    Files::Write(PendingNotificationsFile::Name, PendingNotificationsFile::Serialize(future));
} catch (const FileError& error) {
    Log::Error("The pending notifications can't be saved: {}", error.what());
}

// ---- Scheduling and cancelling ----

void GameNotificationsManagerV2::Schedule(PendingNotification pending, const std::string& channel) {
    if (!Initialized) throw std::logic_error("Must call Initialize() first.");
    GameNotification& notification = pending.Notification;
    const int id = LocalNotifications::Send({
        .Channel = channel,
        .Title = notification.Title,
        .Text = notification.Body,
        .SmallIcon = notification.SmallIcon.empty() ? Constants::IconIdentifier::APP_ICON_SMALL : notification.SmallIcon,
        .LargeIcon = notification.LargeIcon,
        .IntentData = notification.Data.empty() ? R"({"notificationType": "Local"})" : notification.Data,
        .FireTime = pending.DeliveryTime,
        .ShowInForeground = false,
    });
    // Cancelling and Forget search by this id, so it must be in the entry before the entry is
    // copied into the list.
    notification.Id = id;
    pending.Scheduled = true;
    PendingNotifications.push_back(pending);

    const auto intent = notification.Intent();
    // The comparison relies on the order of the enum: a name added between these two is reported
    // as time based, one outside them isn't.
    if (intent && intent->notificationName >= TIME_BASED_NOTIFICATION && intent->notificationName <= DAVI_DAILY_PUZZLE_EVENING)
        Report({.kingdom = Words::Notification::TIME_BASED_SCHEDULED,
                .phylum = Words::Notification::LOCAL,
                .analyticsClass = Words::Notification::TIME_BASED,
                .order = std::to_string(id),
                .value3 = Describe(notification, pending.DeliveryTime, channel)});
}

// Empty when no entry has the id, as for a notification that was already dropped from the list.
std::optional<DateTime> GameNotificationsManagerV2::Forget(int id) {
    std::optional<DateTime> time;
    std::erase_if(PendingNotifications, [&](const PendingNotification& pending) {
        if (pending.Notification.Id == id) time = pending.DeliveryTime;
        return pending.Notification.Id == id;
    });
    return time;
}

void GameNotificationsManagerV2::CancelNotification(int id) {
    LocalNotifications::Cancel(id);
    Forget(id);
}

void GameNotificationsManagerV2::CancelNotificationsByName(NotificationName name) {
    if (!Initialized) return;
    int slots = 0;
    std::set<DateTime> days;
    // Runs from the back, so erasing an entry doesn't shift those still to be visited.
    for (size_t place = PendingNotifications.size(); place-- > 0;) {
        // A copy, because the reports below still read it after the entry is erased.
        const PendingNotification pending = PendingNotifications[place];
        const GameNotification& notification = pending.Notification;
        const auto intent = notification.Intent();
        if (!intent || intent->notificationName != name) continue;
        if (notification.Id) LocalNotifications::Cancel(*notification.Id);
        PendingNotifications.erase(PendingNotifications.begin() + ptrdiff_t(place));
        if (name == SLOT_NOTIFICATION) {
            ++slots;
            // Slots are summed up in one report after the loop: three of them on two different
            // dates give value 3 and value2 2.
            days.insert(pending.DeliveryTime.Date());
        } else {
            Report({.kingdom = Words::Notification::CLEARED,
                    .phylum = Words::Notification::LOCAL,
                    .analyticsClass = Words::Notification::TIME_BASED,
                    .order = notification.Id ? std::to_string(*notification.Id) : "",
                    .value2 = float(DateTime::UtcNow().ToUnixSeconds()),
                    .value3 = Describe(notification, pending.DeliveryTime)});
        }
    }
    SavePendingNotificationsToFile();
    if (slots > 0)
        Report({.kingdom = Words::Notification::SLOT_CLEARED,
                .phylum = Words::Notification::LOCAL,
                .analyticsClass = Words::Notification::FUTURE,
                .value = slots,
                .value2 = float(days.size())});
}

void GameNotificationsManagerV2::CancelAllNotifications() {
    if (!Initialized) return;
    LocalNotifications::CancelAll();
    PendingNotifications.clear();
    // Without this the file would bring the cancelled entries back at the next OnForegrounding.
    SavePendingNotificationsToFile();
}

// ---- Arriving ----

void GameNotificationsManagerV2::OnPause(bool paused) {
    if (!Initialized) return;
    // Recorded on leaving as well, because OnNotificationReceived ignores deliveries while this is
    // false.
    inForeground = !paused;
    if (paused) return;
    LocalNotifications::ClearBadge();
    CheckLastNotificationOnForeground();
    LocalNotifications::ClearTray();
}

void GameNotificationsManagerV2::CheckLastNotificationOnForeground() {
    const auto& tapped = LocalNotifications::LastTapped();
    // The last tap may still be the same one at the next return to the game; its id keeps it from
    // being reported again.
    if (!tapped || tapped->Id == lastProcessedNotificationId) return;
    lastProcessedNotificationId = tapped->Id;
    Arrive(*tapped, {Words::Notification::RECEIVED, Words::Notification::CLICKED});
}

void GameNotificationsManagerV2::OnNotificationReceived(const LocalNotifications::Notification& delivered) {
    if (inForeground && Object().IsActiveInScene() && delivered.Id != lastProcessedNotificationId)
        Arrive(delivered, {Words::Notification::RECEIVED});
}

// Names outside the time-based range and other than the slot one are their own category.
static std::string CategoryOf(NotificationName name) {
    if (name >= TIME_BASED_NOTIFICATION && name <= MIN_LIVES) return Words::Notification::TIME_BASED;
    return name == SLOT_NOTIFICATION ? Words::Notification::SLOT_BASED : NameOf(name);
}

void GameNotificationsManagerV2::Arrive(const LocalNotifications::Notification& delivered,
                                        std::initializer_list<const char*> kingdoms) {
    // Must come before the reports, which include the planned time, and it removes the entry even
    // when there is no intent to report.
    const std::optional<DateTime> time = Forget(delivered.Id);
    const GameNotification notification{delivered.Id, delivered.Title, delivered.Text, delivered.IntentData};
    if (const auto intent = notification.Intent())
        for (const char* kingdom : kingdoms)
            Report({.kingdom = kingdom,
                    .phylum = Words::Notification::LOCAL,
                    .analyticsClass = CategoryOf(intent->notificationName),
                    .order = std::to_string(delivered.Id),
                    .value3 = Describe(notification, time)});
    SavePendingNotificationsToFile();
}
