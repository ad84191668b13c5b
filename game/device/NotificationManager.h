#pragma once

#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

struct PushNotificationData;

// The reminders that belong to no feature, and the push messages by which a player comes back. It lives as long as the app.
class NotificationManager : public Component {
public:
    static inline Ref<NotificationManager> Instance;

    static void ScheduleLocalNotifications();  // those of the coming days, in place of the earlier plan
    static void ScheduleFirstOpenNotif();
    static void ClearFirstOpenNotif();

    static inline std::string LastProcessedPushId;  // the push message that has just opened the app
    static void LogPush(const char* kingdom, const PushNotificationData& push);

private:
    void OnCreate() override;
    void OnPause(bool paused) override;
    void CheckIntentDataDirectly();

    std::optional<std::string> previousPushNotifId;
    static inline std::optional<DateTime> plannedOn_;
    static inline bool isPlannedForBuilder_ = true;
};
