#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// The pack that is offered to a player who is about to lose.
struct FailOfferVariableValue {
    bool IsEnabled = false;
    int AttemptCooldown = 2;
    int PurchaseLevelCooldown = 1;
    int PayerLookbackDays = 7;
    float OfferCTADelay = 2;
    List<std::string> PayerOfferIds;
    List<std::string> NonPayerOfferIds;

    FIELDS(IsEnabled, (AttemptCooldown, Key("attemptCooldown")), (PurchaseLevelCooldown, Key("purchaseLevelCooldown")),
           (PayerLookbackDays, Key("payerLookbackDays")), (OfferCTADelay, Key("offerCTADelay")),
           (PayerOfferIds, Key("payerOfferIds")), (NonPayerOfferIds, Key("nonPayerOfferIds")))
};
