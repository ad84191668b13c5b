#pragma once

#include "engine/data/Fields.h"

// The cheaper "no ads" that is offered for a while. Times are seconds.
struct TimedNoAdsOfferVariableValue {
    bool IsEnabled = false;
    int OfferEndReminder = 0;
    int OfferDuration = 0;

    FIELDS(IsEnabled, (OfferEndReminder, Key("NAOR")), (OfferDuration, Key("NOD")))
};
