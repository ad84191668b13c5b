#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"

// The order counts: scheduled notifications hold their kind as its number.
ENUM(NotificationName, Other, InstallApp, Level1Complete, Level2Start, Level8Complete, Level10Complete, Level16Complete,
     Level20Complete, Level24Complete, Level35Complete, SLOT_NOTIFICATION, TIME_BASED_NOTIFICATION, ZUZIRUZ_UZAZU, FIRST_APP_OPEN,
     VOZUD_CHALLENGE, MONTHLY_PASS, MAX_LIVES, MIN_LIVES, DAVI_DAILY_PUZZLE_MORNING, DAVI_DAILY_PUZZLE_EVENING)

ENUM(NotificationChannelIds, DEFAULT, PRIORITY)

// What a notification carries along as JSON, so that the game knows it again.
struct NotificationIntentData {
    NotificationName notificationName = NotificationName::Other;
    std::string notificationType = "Local";
    std::string titleLocalizeKey;  // "D3_SLOT_1_TITLE"; with it, the texts follow a change of language

    FIELDS(notificationName, notificationType, titleLocalizeKey)
};
