#include "game/store/LocalStoreConfig.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/dashboard/DashboardScore.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/LocalPurchases.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/Payment.h"
#include "game/specials/boosters/Booster.h"

using FirebaseData::SpecialPowers;
namespace Words = Constants::AnalyticsConstants;

namespace LocalStoreConfig {

const FirebaseData::LocalStoreProduct* GetLocalData(SpecialPowers Data) {
    const auto& prices = FirebaseConfig::Instance->FirebaseStaticData->LocalData;
    return prices ? prices->LocalStores.Find([&](const auto& product) { return product.ProductID == Data; }) : nullptr;
}

bool HasRequireCoins(SpecialPowers Data) {
    const FirebaseData::LocalStoreProduct* product = GetLocalData(Data);
    return product && ServerDataConfig::TotalCoins() >= product->ProductPrices;
}

void BuyBooster(SpecialPowers Data) {
    const FirebaseData::LocalStoreProduct* product = GetLocalData(Data);
    if (!product) return;
    const int price = product->ProductPrices, count = product->ProductCounts;
    Pay({Reward::Of(Data, count)}, [price] {
        if (DashboardScore::Instance)
            DashboardScore::Instance->DeductCoins(price);
        else
            PlayingScore::Instance->DeductCoins(price);
    });
    const Booster* booster = Booster::Of(Data);
    if (!booster) return;
    LogBuyBoosterEconomy(booster->Name, price, count, booster->Stock()->Counts);
    if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->SendBoosterPurchaseWithCoinsEvent();
}

static void LogTrade(const char* kingdom, const std::string& goods, int coins, int value, int total) {
    const auto log = [&](const std::string& currency, const char* transaction, int amount, int balance) {
        AnalyticsSDK::LogEconomyEvent(
            Constants::AnalyticsEvents::COIN_PURCHASE, currency, transaction,
            AnalyticsSDK::BeforeAttempt(
                {.kingdom = kingdom, .analyticsClass = goods, .value = amount, .value2 = float(coins), .totalValue = balance}));
    };
    log(Words::Rewards::COINS, Words::Economy::SPEND, coins, ServerDataConfig::TotalCoins());
    log(goods, Words::Economy::EARN, value, total);
}

void LogBuyBoosterEconomy(const std::string& boosterName, int coins, int purchaseBoosterCount, int totalBoosterCount) {
    LogTrade(Words::Home::BOOSTER_PURCHASE, boosterName, coins, purchaseBoosterCount, totalBoosterCount);
}

void LogBuyLivesEconomy(int coins, int totalBoosterCount) {
    LogTrade(Words::Home::LIFE_PURCHASE, Words::Home::LIFE, coins, coins, totalBoosterCount);
}

}
