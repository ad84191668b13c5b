#include "game/playerdata/ServerDataConfig.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"

namespace ServerDataConfig {

namespace Source = Constants::Store::PurchaseSource;
namespace Products = Constants::Store::Products;

bool IsAPaidUser() { return Player().isAPaidUser; }
bool HasPurchasedDynastyPack() { return Player().hasPurchasedDynastyPack; }
bool HasPurchasedStarterPack() { return Player().hasPurchasedStarterPack; }
void ClearPurchase() { Data()->InAppPurchaseData->IsPurchaseCompletedButNotAdded = false; }

void RecordSuccessfulIAP() {
    if (!Data() || !Data()->ConstantData) return;
    Player().isAPaidUser = true;
    Player().LastIAPDate = GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT);
}

std::string DetectPurchaseSource(const std::string& productId) try {
    if (productId.empty()) return Source::Store;
    if (productId == Products::MonthlyPassID || productId == Products::XLMonthlyPassID) return Source::Vip;
    if (FailOfferExperimentHelper::IsFailOfferPackId(productId)) return Source::LossOffer;
    if (ExperimentHelper::GetEndlessTreasuresPackIds().Contains(productId)) return Source::TreasureTrail;
    return Source::Store;
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.DetectPurchaseSource");
    return Source::Store;
}

void RecordIapTransaction(const std::string& productId, double localPrice, const std::string& currencyCode) try {
    if (productId.empty() || !Data() || !Data()->InAppPurchaseData) return;
    RecordSuccessfulIAP();
    InAppPurchasingData& purchases = *Data()->InAppPurchaseData;
    IapTransaction& transaction = purchases.RecentTransactions.emplace_back();
    transaction.ProductId = productId;
    transaction.LocalPrice = localPrice;
    transaction.CurrencyCode = currencyCode;
    transaction.TimestampUnix = GameClock::UtcNow().ToUnixSeconds();
    transaction.Source = DetectPurchaseSource(productId);
    ++purchases.TotalIapPackCount;
    if (transaction.Source == Source::LossOffer) ++purchases.TotalLossOfferPackCount;
    while (purchases.RecentTransactions.Count() > Constants::Store::RecentTransactionsLimit)
        purchases.RecentTransactions.RemoveAt(0);
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.RecordIapTransaction");
}

bool IsNoAdsOfferRunning() {
    const Harvest& timers = *Data()->HarvestData;
    const DateTime start = ReadTimestamp(timers.NoAdsOfferLostTimes, GameClock::UtcNow());
    return timers.NoAdsOfferInfinitePowerTime >= 1 && GameClock::Since(start).TotalSeconds() < timers.NoAdsOfferInfinitePowerTime;
}

}
