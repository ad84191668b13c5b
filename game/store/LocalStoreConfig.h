#pragma once

#include <string>

#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {
struct LocalStoreProduct;
}

// What is sold for coins, at the prices of the remote config.
namespace LocalStoreConfig {

const FirebaseData::LocalStoreProduct* GetLocalData(FirebaseData::SpecialPowers Data);  // none: it isn't for sale
bool HasRequireCoins(FirebaseData::SpecialPowers Data);
void BuyBooster(FirebaseData::SpecialPowers Data);

// After the coins were taken
void LogBuyBoosterEconomy(const std::string& boosterName, int coins, int purchaseBoosterCount, int totalBoosterCount);
void LogBuyLivesEconomy(int coins, int totalBoosterCount);

}
