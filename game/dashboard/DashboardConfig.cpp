#include "game/dashboard/DashboardConfig.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"

ENLIST(UnbiasedTime::TimersShown, [] { return bool(DashboardConfig::Instance); });
