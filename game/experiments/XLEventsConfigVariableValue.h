#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct XLEventConfigItem {
    std::string Id;  // of the kind of event
    bool IsXLEnabled = false;
    bool IsSticky = false;
    int TimeLeftCutoff = 0;  // minutes
    int TimeLeftCutoff_XL = 0;
    int XLChances = 0;

    FIELDS(Id, IsXLEnabled, IsSticky, TimeLeftCutoff, TimeLeftCutoff_XL, XLChances)
};

// Which live events go on in a larger form for a player who finishes early.
struct XLEventsConfigVariableValue {
    List<Shared<XLEventConfigItem>> XLEventsConfig;

    FIELDS(XLEventsConfig)
};
