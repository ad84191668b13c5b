#pragma once

#include <algorithm>

#include "engine/data/Fields.h"

// How a new player is led to the home screen.
struct NewUserFlowImprovementVariableValue {
    bool IsEnabled = false;
    int SkipDashboardTillLevel = 1;

    int GetSkipDashboardTillLevel() const { return std::max(1, SkipDashboardTillLevel); }

    FIELDS(IsEnabled, (SkipDashboardTillLevel, Key("sdtl")))
};
