#pragma once

#include "engine/data/Enum.h"

// What the offer to play on holds, for analytics: owned cards, cards for coins or the wild card, each with or without an ad.
ENUM(PlayOnState, INVENTORY = 1, INVENTORY_ADS, COIN_PURCHASE, COIN_PURCHASE_ADS, WILD, WILD_ADS)
