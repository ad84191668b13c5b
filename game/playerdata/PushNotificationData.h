#pragma once

#include <string>

#include "engine/data/Fields.h"

// What a push message says.
struct PushNotificationData {
    std::string id;
    std::string title;
    std::string body;

    FIELDS(id, title, body)
};
