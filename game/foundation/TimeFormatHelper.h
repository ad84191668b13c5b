#pragma once

#include <string>

namespace TimeFormatHelper {

// How long a timed reward lasts, in one unit: "2d", "45m". A unit is used from two of it on, so that a day and a half is "36h".
std::string ToTimeText(int seconds);

}
