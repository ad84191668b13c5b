#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

namespace FirebaseData {

struct CoinStoreFeaturesProductData {
    std::string Packages;
    std::string ProductIndex;  // the in-app product
    std::string ProductPrice;  // shown while the purchase service knows no local price

    FIELDS(Packages, ProductIndex, ProductPrice)
};

// The premium spin, as a product.
struct CoinStore {
    CoinStoreFeaturesProductData SpinStore;

    FIELDS(SpinStore)
};

// A product of the store with all it contains, put together by the store at run time.
struct CoinStoreProductData {
    std::string Packages;
    std::string ProductIndex;
    std::string ProductPrice;
    bool IsComboPackage = false;
    bool IsSpecialOffersActive = false;
    AreaUnlockedRewardsData RewardsData;

    // Each throws MissingReference for a product without that reward.
    int Coins() const;
    int WildCounts() const;
    int UndoCounts() const;
    int Plus5Counts() const;

    FIELDS(Packages, ProductIndex, ProductPrice, IsComboPackage, IsSpecialOffersActive, RewardsData)
};

}
