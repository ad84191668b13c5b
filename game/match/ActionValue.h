#pragma once

#include <optional>

#include "engine/data/Fields.h"

struct ActionConfigData {
    std::optional<int> Value;  // what the action has to reach, where it comes with a number
    int FirstZoneValue = 0;    // the zone's length in levels, the first time
    int LaterZoneValue = 0;
    int Cooldown = 0;  // levels until the action counts again

    FIELDS((Value, Key("value")), (FirstZoneValue, Key("fzv")), (LaterZoneValue, Key("lzv")), (Cooldown, Key("cd")))
};

struct BreezeActions {
    ActionConfigData FirstSessionOfTheDay;
    ActionConfigData Reinstall;
    ActionConfigData LaunchedAfter;
    ActionConfigData WildRushIsComplete;
    ActionConfigData WildRushLostOnFinalRank;
    ActionConfigData WildRushLosBeforeFinalRank;
    ActionConfigData IAPPurchase;

    FIELDS((FirstSessionOfTheDay, Key("fsd")), (Reinstall, Key("ri")), (LaunchedAfter, Key("lu")),
           (WildRushIsComplete, Key("wr")), (WildRushLostOnFinalRank, Key("wrlf")), (WildRushLosBeforeFinalRank, Key("wrlm")),
           (IAPPurchase, Key("iap")))
};

struct ChokeActions {
    ActionConfigData CoinWalletThresholdReached;

    FIELDS((CoinWalletThresholdReached, Key("cwt")))
};

// The zones that a player's actions open: easier ones (breeze) and harder ones (choke).
struct ActionValue {
    BreezeActions BreezeActionZone;
    ChokeActions ChokeActionZone;

    FIELDS((BreezeActionZone, Key("bz")), (ChokeActionZone, Key("cz")))
};
