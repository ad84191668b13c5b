#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The notices that the game shows while it is closed.
class NotificationManager : public Component {
public:
    static inline Ref<NotificationManager> Instance;

    static void ScheduleLocalNotifications() { NotBuiltYet(); }  // the daily ones
    static void ScheduleFirstOpenNotif() { NotBuiltYet(); }

    std::string LastProcessedPushId;  // the push message that opened the app
};
