#pragma once

#include "engine/data/Enum.h"

// The balls of the year. A name is also that of the theme's record; the number stands in a preference.
ENUM(MonthlyPassTheme, GrandBall, Halloween, WinterBall, ValentinesBall, GoofyBall, CruiseBall, DiscoBall, MasqueradeBall,
     XLEvent)
