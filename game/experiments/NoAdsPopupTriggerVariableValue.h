#pragma once

#include "engine/data/Fields.h"

// When "no ads" is offered: on a level, or after so many ads.
struct NoAdsPopupTriggerVariableValue {
    bool IsEnabled = false;
    int TargetLevel = 0;  // -1: any
    int AdCount = 0;

    FIELDS(IsEnabled, (TargetLevel, Key("target_level")), (AdCount, Key("ad_count")))
};
