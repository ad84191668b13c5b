#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

struct NotificationSlot {
    std::string Title;
    std::string Description;
    std::string Channel;
    std::string Icon;
    std::string Time;  // "HHmm"

    FIELDS(Title, Description, Channel, Icon, Time)
};

// The messages that call a player back so many days after the last visit.
struct NotificationSlotContentItem {
    int Day = 0;
    List<NotificationSlot> Slots;

    FIELDS(Day, Slots)
};

}
