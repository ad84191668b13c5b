#pragma once

#include "engine/data/Fields.h"

// Offers a wild card in place of extra cards when so little is left of the table that one card may win it.
struct SmartEndCardVariableValue {
    bool IsEnabled = false;
    int EndCardThreshold = 0;

    FIELDS(IsEnabled, (EndCardThreshold, Key("ec_ts")))
};
