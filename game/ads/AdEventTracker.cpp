#include "game/ads/AdEventTracker.h"

#include <fmt/format.h>

#include "game/ads/AdManager.h"
#include "game/ads/AdTrackedEvent.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AdEvents.h"

namespace AdEventTracker {

using namespace Constants::AdEvents;

// So that the makers can hold what the network says it heard against what was sent.
static void LogVerificationEvent(const std::string& eventName, const std::string& details) try {
    const std::string network = AdManager::Instance ? NameOf(AdManager::CurrentAdNetworkType()) : "none";
    AnalyticsSDK::LogActivityEvent(
        AD_EVENT_TRACKED, {.kingdom = AD_EVENT_TRACKED, .phylum = eventName, .analyticsClass = details, .order = network});
} catch (...) {
    AnalyticsSDK::LogException("AdEventTracker.LogVerificationEvent");
}

static void Dispatch(const AdTrackedEvent& event, const std::string& details) try {
    LogVerificationEvent(event.Name, details);
    AdManager::TrackEvent(event);
} catch (...) {
    AnalyticsSDK::LogException("AdEventTracker.Dispatch");
}

void TrackRewardedAdOpportunity(AdPlacement placement) {
    Dispatch({REWARDED_AD_OPPORTUNITY, {{KEY_PLACEMENT, NameOf(placement)}}}, NameOf(placement));
}

void TrackLevelStart(int levelNumber) {
    const std::string level = std::to_string(levelNumber);
    Dispatch({LEVEL_START, {{KEY_VALUE, level}}}, level);
}

void TrackLevelComplete(int levelNumber, bool isWin) {
    const char* result = isWin ? RESULT_WIN : RESULT_LOSS;
    Dispatch({LEVEL_COMPLETE, {{KEY_VALUE, std::to_string(levelNumber)}, {KEY_RESULT, result}}},
             fmt::format("{}_{}", levelNumber, result));
}

void TrackVirtualResourceTransaction(int amount, bool isEarn) {
    if (amount == 0) return;
    const std::string value = std::to_string(isEarn ? amount : -amount);
    Dispatch({VIRTUAL_RESOURCE_TRANSACTION, {{KEY_VALUE, value}, {KEY_RESOURCE_TYPE, RESOURCE_TYPE_COINS}}}, value);
}

void TrackTutorialComplete() { Dispatch({TUTORIAL_COMPLETE}, DETAILS_TUTORIAL_LEVEL); }
void TrackEnergyDepleted() { Dispatch({ENERGY_DEPLETED}, DETAILS_LIVES_ZERO); }
void TrackUseProp(const std::string& propName) { Dispatch({USE_PROP, {{KEY_PROP_NAME, propName}}}, propName); }
void TrackGameShopEnter() { Dispatch({GAME_SHOP_ENTER}, DETAILS_STORE_OPENED); }

}
