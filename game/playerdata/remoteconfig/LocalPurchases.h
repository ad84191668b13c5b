/*
 * The coin-priced booster offers of the store, one entry per product with its texts, amount and
 * price.
 */
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {

struct LocalStoreProduct {
    SpecialPowers ProductID = SpecialPowers::DiceCards;
    std::string ProductName;
    std::string ProductDescription;
    // How many boosters one purchase holds; the price below is for them together.
    int ProductCounts = 0;
    int ProductPrices = 0;  // in coins

    FIELDS(ProductID, ProductName, ProductDescription, ProductCounts, ProductPrices)
};

// The boosters that the store sells for coins.
struct LocalPurchases {
    List<LocalStoreProduct> LocalStores;

    FIELDS(LocalStores)
};

}
