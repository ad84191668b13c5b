#pragma once

#include "engine/data/Fields.h"

// Whether the question about notifications waits for a better moment.
struct IosNotifPromptTimingVariableValue {
    bool IsEnabled = false;

    FIELDS((IsEnabled, Key("ios_notif_prompt_timing_enabled")))
};
