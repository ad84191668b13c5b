#pragma once

#include <string>

#include "engine/data/Fields.h"

// Which daily bonus the player has, and whether it greets them.
struct DailyBonusExperimentValue {
    int Version = 0;
    std::string SupportedAppVersion;
    bool AllowSupportForUpdatedApp = false;
    bool ShouldShowOnAppStart = false;

    FIELDS(Version, SupportedAppVersion, AllowSupportForUpdatedApp, ShouldShowOnAppStart)
};
