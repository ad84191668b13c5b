#pragma once

#include <string>

#include "engine/data/Fields.h"

// What a player meets on their first day.
struct D0OptimisationVariableValue {
    int SpinUnlockedIndex = 0;
    std::string SupportedAppVersion;
    bool AllowSupportForUpdatedApp = false;
    bool DaviNotifPermissionPrompt = false;

    FIELDS(SpinUnlockedIndex, SupportedAppVersion, AllowSupportForUpdatedApp, DaviNotifPermissionPrompt)
};
