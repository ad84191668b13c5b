#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// The gift for a new player who runs short of coins.
struct WalletMysteryRewardData {
    int UptoLevel = 25;
    std::optional<List<int>> IgnoreLevels;
    int WalletThreshold = 2000;
    float OptimisationMultiple = 3;

    static int GetMysteryGiftRewardCoins(int level, float multiple);

    FIELDS(UptoLevel, IgnoreLevels, WalletThreshold, OptimisationMultiple)
};

}
