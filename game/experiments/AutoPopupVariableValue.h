#pragma once

#include <string>

#include "engine/data/Fields.h"

// Whether the next level's popup opens by itself on the home screen.
struct AutoPopupVariableValue {
    bool IsEnabled = false;
    std::string SupportedAppVersion;
    bool AllowSupportForUpdatedApp = false;

    FIELDS(IsEnabled, SupportedAppVersion, AllowSupportForUpdatedApp)
};
