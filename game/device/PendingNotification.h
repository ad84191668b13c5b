#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/DateTime.h"
#include "game/device/NotificationIntentData.h"

struct GameNotification {
    std::optional<int> Id;  // the device's
    std::string Title, Body, Data;
    int BadgeNumber = 0;
    std::string SmallIcon, LargeIcon;

    std::optional<NotificationIntentData> Intent() const;  // none when Data can't be read
};

// A notification that the game believes to be scheduled.
struct PendingNotification {
    GameNotification Notification;
    DateTime DeliveryTime;  // local
    bool Reschedule = false;
    bool Scheduled = false;  // in this run; false for one that was read from the file
};

// The form in which they wait on the disk. It has no room for icons and flags.
namespace PendingNotificationsFile {

inline constexpr auto Name = "notificationsV3.bin";

std::string Serialize(const std::vector<PendingNotification>& notifications);
std::vector<PendingNotification> Deserialize(std::string_view bytes);  // none, when they are damaged

}
