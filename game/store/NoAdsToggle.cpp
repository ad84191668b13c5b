#include "game/store/NoAdsToggle.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"

ENLIST(UnbiasedTime::TimersShown, [] { return NoAdsToggle::Instance && NoAdsToggle::Instance->IsFeatureEnabled(); });
