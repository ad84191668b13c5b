#pragma once

#include "engine/data/Fields.h"

// Whether the switch that sells "no ads" is shown, and from which level.
struct NoAdsToggleVariableValue {
    bool EnableNoAdsToggle = false;
    int NoAdsToggleUnlockLevel = 21;

    FIELDS((EnableNoAdsToggle, Key("enable_no_ads_toggle")), (NoAdsToggleUnlockLevel, Key("no_ads_toggle_unlock_level")))
};
