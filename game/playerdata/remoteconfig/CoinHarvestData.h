#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

struct HarvestData {
    int MinLevel = 0;
    int MaxLevel = 0;
    int HarvestCoins = 0;

    FIELDS(MinLevel, MaxLevel, HarvestCoins)
};

struct HarvestSlab {
    List<HarvestData> Data;

    FIELDS(Data)
};

// The coins that the dog digs up in a while.
struct CoinHarvestData {
    int HarvestTime = 0;  // seconds
    HarvestSlab CoinHarvest;

    static int HarvestCoins();  // of the player's level

    FIELDS(HarvestTime, CoinHarvest)
};

}
