#pragma once

#include "engine/data/Enum.h"

// What a player does that may change how levels are tuned for them.
ENUM(ZoneAction, FirstSessionOfTheDay, Reinstall, LaunchedAfter, WildRushIsComplete, WildRushLostOnFinalRank,
     WildRushLosBeforeFinalRank, IAPPurchase, CoinWalletThresholdReached)
