#pragma once

#include <string>
#include <vector>

// What the notifications of the device say, and when.

namespace Constants::NotificationContent {
struct Content {
    std::string title;
    std::string message;
    int timeInSeconds;
};
// Sent after the first launch, in the player's language
std::vector<Content> FirstAppLaunch();
}

namespace Constants::EventNotification {
struct Content {
    std::string title;
    std::string message;
    // When to send it; -1 means that the time is not used
    int sendAfterEventStartTimeInMinutes;
    int sendBeforeEventStartTimeInHour;
    int sendBeforeEventEndTimeInHour;
    std::string key;
};
struct EventContents {
    std::string id;  // of the event type
    std::vector<Content> eventNotificationContents;
};
std::vector<EventContents> eventNotificationContents();
}

namespace Constants::IconIdentifier {
inline constexpr auto KENNEL_ICON = "kennel_icon";
inline constexpr auto APP_ICON_DAILY_BONUS = "app_icon_daily_bonus";
inline constexpr auto SPIN_WHEEL = "spin_wheel_icon";
inline constexpr auto APP_ICON_DOG = "app_icon_dog";
inline constexpr auto ZUZIRUZ_UZAZU = "zuziruz_uzazu";
inline constexpr auto APP_ICON_SMALL = "app_icon_small";
inline constexpr auto APP_ICON = "app_icon";
inline constexpr auto PLATFORM_ICON = "Platform_icon";
}

namespace Constants::NoticationKeys {
inline constexpr auto TYPE = "notificationType";
inline constexpr auto DATA = "data";
inline constexpr auto TEXT_CONTENT = "textContent";
inline constexpr auto TEXT_TITLE = "textTitle";
inline constexpr auto FIRE_TIME = "fireTime";
inline constexpr auto ID = "id";
inline constexpr auto NOTIFICATION_NAME = "notificationName";
}

namespace Constants::NotificationType {
inline constexpr auto LOCAL = "Local";
}

namespace Constants::IOSKeys {
inline constexpr auto NOTIF_PERMISSION_FLAG = "NGAllowAuth";
}
