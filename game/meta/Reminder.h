#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "game/device/NotificationIntentData.h"

// A notification that calls the player back when something has grown or is free again.
struct Reminder {
    NotificationName Name;
    const char* TitleKey;
    std::string Title, Message;
    const char* LargeIcon;

    void SendAt(DateTime deliveryTime) const;
};
