#include "game/store/PurchaseEvents.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/CoinStore.h"
#include "game/rewards/Reward.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"

using AnalyticsSDK::LogActivityEvent;
using FailOfferExperimentHelper::IsFailOfferPackId;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

namespace PurchaseEvents {

void LogPackClickedInShop(const std::string& packId, const Purchases::Product* product) {
    EventProperties click = {.kingdom = Words::Home::SHOP, .phylum = packId, .value3 = Words::BUTTON_CLICK};
    if (product) click.analyticsClass = product->Currency, click.value2 = float(product->Price);
    LogActivityEvent(Events::UI_ACTION, click);
}

void LogResultClosed(const char* phylum) {
    const char* place = ProcessConfig::IsDashboardSceneActive() ? Words::ScreenName::HOME
                        : ProcessConfig::IsGameSceneActive()    ? Words::ScreenName::GAME
                                                                : "";
    LogActivityEvent(Events::UI_ACTION, {.kingdom = place, .phylum = phylum, .value3 = Words::BUTTON_CLICK});
}

void LogPurchaseInit(const std::string& productId) {
    if (IsFailOfferPackId(productId)) return;
    const bool isSpin = productId == FirebaseData::SpinStoreData().ProductIndex;
    LogActivityEvent(Events::PURCHASE, {.kingdom = Words::Home::INITIATED,
                                        .phylum = productId,
                                        .analyticsClass = isSpin ? AnalyticsSDK::Text() : Words::Home::SHOP});
}

void LogPurchaseSuccess(const std::string& packId) {
    if (!IsFailOfferPackId(packId))
        LogActivityEvent(Events::PURCHASE,
                         {.kingdom = Words::Home::SUCCESSFUL, .phylum = packId, .analyticsClass = Words::Home::SHOP});
}

void LogPurchaseFailed(const std::string& packId, PurchaseFailure reason) {
    if (!IsFailOfferPackId(packId))
        LogActivityEvent(
            Events::PURCHASE,
            {.kingdom = Words::FAILED, .phylum = packId, .analyticsClass = Words::Home::SHOP, .value3 = NameOf(reason)});
}

void LogSpinWheelPurchase(const char* outcome, const std::string& productId) {
    LogActivityEvent(Events::PURCHASE, {.kingdom = outcome, .phylum = productId});
}

void LogRevenue(const Purchases::Product& product) {
    const auto price = float(product.Price);
    if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->OnPurchase(price, product.Currency, 1, product.Id);
    AnalyticsSDK::LogEconomyEvent(
        Events::PURCHASE, product.Currency, Words::Economy::SPEND,
        {.kingdom = Words::Home::SUCCESSFUL, .phylum = product.Id, .analyticsClass = Words::Home::SHOP, .value2 = price}, true);
}

static int EnvelopeCount() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    return events && events->StampCollection ? events->StampCollection->RewardEnvelopeDetailsList.Count() : 0;
}

void LogShopPurchaseRewardsEconomy(const std::string& packId, const Reward& reward) {
    const RewardKind& kind = RewardKind::Of(reward.Name);
    const bool isCoins = kind.Is == RewardKind::Coins;
    std::string currency = isCoins ? Constants::Rewards::COINS : kind.Name;
    int total = kind.Is == RewardKind::Envelope ? EnvelopeCount() : kind.Balance();
    // A booster's free time counts under the booster's own name.
    if (kind.Is == RewardKind::Timed && kind.Powers) {
        currency = RewardKind::Of(kind.Powers()->Powers).Name;
        total = kind.Powers()->TotalSecound;
    }
    if (reward.Name == Constants::Rewards::NO_ADS)
        LogActivityEvent(Events::NO_ADS, {.kingdom = Words::START, .phylum = packId, .value = reward.Quantity});
    AnalyticsSDK::LogEconomyEvent(Events::PURCHASE, currency, Words::Economy::EARN,
                                  {.kingdom = Words::Home::SUCCESSFUL,
                                   .phylum = packId,
                                   .analyticsClass = Words::Home::SHOP,
                                   .value = reward.Quantity,
                                   .value2 = isCoins ? float(reward.Quantity) : 0,
                                   .value3 = RewardHelper::RewardType(reward.Name),
                                   .totalValue = total});
}

void LogTrouble(const std::string& where, AnalyticsSDK::Text phylum, AnalyticsSDK::Text what, AnalyticsSDK::Text order,
                AnalyticsSDK::Text family) {
    LogActivityEvent(Events::DEV_EXCEPTION_EVENT,
                     {.kingdom = where, .phylum = phylum, .analyticsClass = what, .order = order, .family = family});
}

}
