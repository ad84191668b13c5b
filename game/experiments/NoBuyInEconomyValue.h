#pragma once

#include "engine/data/Fields.h"

// The economy a player lives in: with a coin fee for each level, or without.
struct NoBuyInEconomyValue {
    bool isNoBuyIn = false;

    FIELDS(isNoBuyIn)
};
