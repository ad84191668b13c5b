/*
 * Reads the quantities of coins and boosters out of a store product's reward list. The four
 * getters share one search that differs only in the power asked for.
 */
#include "game/playerdata/remoteconfig/CoinStore.h"

namespace FirebaseData {

namespace {

int QuantityOf(SpecialPowers power, const List<AreaRewards>& rewards) {
    // The first match counts; a second entry for the same power is not added up.
    const AreaRewards* reward = rewards.Find([&](const AreaRewards& one) { return one.SpecialID == power; });
    if (!reward) throw MissingReference("the product has no " + NameOf(power));
    return reward->RewardsValues;
}

}

int CoinStoreProductData::Coins() const { return QuantityOf(SpecialPowers::Coins, RewardsData.AreaRewardsData); }
int CoinStoreProductData::WildCounts() const { return QuantityOf(SpecialPowers::WildCard, RewardsData.AreaRewardsData); }
int CoinStoreProductData::UndoCounts() const { return QuantityOf(SpecialPowers::Undo, RewardsData.AreaRewardsData); }
int CoinStoreProductData::Plus5Counts() const { return QuantityOf(SpecialPowers::Plus5Card, RewardsData.AreaRewardsData); }

}
