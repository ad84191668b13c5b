#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/Range.h"

struct RetryConfig {
    Zadivavor::Range range;
    int plus3Option = 0;                    // after more retries than this, three cards are offered for an ad
    int retryRequiredForOptimisation = 0;   // from this retry on ...
    int cardsIncrementForOptimisation = 0;  // ... each one adds so many cards to the talon

    FIELDS(range, (plus3Option, Key("p3s")), (retryRequiredForOptimisation, Key("rost")),
           (cardsIncrementForOptimisation, Key("roinc")))
};

struct RetryOptimisationRo {
    RetryConfig Default;  // for levels outside all ranges
    List<RetryConfig> LevelRange;
    int maxCapForCardsIncrement = 0;  // no talon grows beyond it

    FIELDS((Default, Key("dflt")), (LevelRange, Key("lr")), (maxCapForCardsIncrement, Key("ml")))
};

// Help for a player who fails a level again and again.
struct RetryOptimisationVariableValue {
    bool isEnabled = false;
    RetryOptimisationRo retryOptimisation;

    FIELDS(isEnabled, (retryOptimisation, Key("ro")))
};
