#pragma once

#include <string_view>

#include "engine/data/DateTime.h"

namespace DateTimeUtils {

// A time as the player's record and the preferences hold it, such as "5250103876427387904"
DateTime ReadTimestamp(std::string_view binaryTimestamp, DateTime defaultValue);

// By the device's clock
DateTime StartTimestampOfCurrentMonth();
// By the game's clock; the last moment that belongs to the month
DateTime LastTimestampOfCurrentMonth();

}
