#pragma once

#include "engine/data/Fields.h"

// The pack that is offered for a while to a player who is short of coins. Times are seconds.
struct TimedVozudOfferVariableValue {
    bool IsEnabled = false;
    int NonPayerWalletThreshold = 0;
    int PayerWalletThreshold = 0;
    int OfferEndReminder = 0;
    int NonPayerCooldownPeriod = 0;
    int PayerCooldownPeriod = 0;
    int OfferDuration = 0;

    FIELDS(IsEnabled, (NonPayerWalletThreshold, Key("NWT")), (PayerWalletThreshold, Key("PWT")), (OfferEndReminder, Key("ROR")),
           (NonPayerCooldownPeriod, Key("NRCP")), (PayerCooldownPeriod, Key("PRCP")), (OfferDuration, Key("ROD")))
};
