/*
 * Turns the events in an ad's life into analytics events, by packing arguments into the general
 * slots of EventProperties and sending them under a fixed event name. What a slot holds differs
 * from event to event: value2 is revenue for a closed ad and a duration for a clicked one. Events
 * that know an ad's Origin start from Of, which fills the same four slots, and add their own on
 * top. Nearly everything is static; just SetAdStartTime and LogAdClosedEvent share state, and the
 * first has to run before the second.
 */
#include "game/ads/AdAnalyticsLogger.h"

#include "engine/outside/Attribution.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/analytics/NavigationManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace Constants::AnalyticsEvents;
namespace Home = Constants::AnalyticsConstants::Home;
using AnalyticsSDK::LogActivityEvent, AnalyticsSDK::Now;

// The common base of the completed, watched, clicked and closed events. It leaves family, value,
// value2 and value3 free for the caller to set, so a field added here changes all four events.
static EventProperties Of(const std::string& adUnit, const AdAnalyticsLogger::Origin& origin) {
    return {
        .kingdom = adUnit, .phylum = origin.sourceId, .analyticsClass = origin.instanceId, .order = origin.mediationGroupName};
}

void AdAnalyticsLogger::LogUserAdRequestedEvent(Words adUnit) {
    LogActivityEvent(AD_USER_REQUESTED_MAX, {.kingdom = adUnit, .family = NavigationManager::PeekScreen()});
}

void AdAnalyticsLogger::LogUserAdUnfilledEvent(Words adUnit) { LogActivityEvent(AD_UNFILLED_MAX, {.kingdom = adUnit}); }

void AdAnalyticsLogger::LogAdSkippedEvent(Words adUnit, Words reason) {
    LogActivityEvent(AD_SUPPRESS_MAX, AnalyticsSDK::AfterAttempt({.kingdom = adUnit, .phylum = reason}));
}

// An absent classValue is sent as empty text, while a value of 0 is sent as "0", so the two stay
// apart in the reports.
void AdAnalyticsLogger::LogAdSkippedEventV2(Words adUnit, Words reason, Words configType, std::optional<int> classValue) {
    const std::string number = classValue ? std::to_string(*classValue) : "";
    LogActivityEvent(AD_SUPPRESS_MAX, AnalyticsSDK::AfterAttempt(
                                          {.kingdom = adUnit, .phylum = reason, .analyticsClass = number, .value3 = configType}));
}

void AdAnalyticsLogger::LogAdCacheRequestedEvent(Words adUnit, Words privacyOptionsRequirementStatus, Words consentStatus,
                                                 Words calledFrom) {
    LogActivityEvent(
        AD_CACHE_REQUESTED_MAX,
        {.kingdom = adUnit, .phylum = privacyOptionsRequirementStatus, .analyticsClass = consentStatus, .order = calledFrom});
}

void AdAnalyticsLogger::LogAdCacheCompletedEvent(Words adUnit, const Origin& origin) {
    LogActivityEvent(AD_CACHE_COMPLETED_MAX, Of(adUnit, origin));
}

// The short form, for a failure with no details of the network. Here value3 holds the cause of the
// error; in the longer overload it holds the mediation group.
void AdAnalyticsLogger::LogAdCacheFailedEvent(Words adUnit, int errorCode, Words errorCause) {
    LogActivityEvent(AD_CACHE_FAILED_MAX, {.kingdom = adUnit, .value = errorCode, .value3 = errorCause});
}

// The slots don't follow the order of the arguments: sourceId goes to order and networkName to
// analyticsClass. All of them are strings, so the compiler won't notice two that are swapped.
void AdAnalyticsLogger::LogAdCacheFailedEvent(Words adUnit, int errorCode, Words instanceName, Words sourceId, Words networkName,
                                              Words mediationGroupName) {
    LogActivityEvent(AD_CACHE_FAILED_MAX, {.kingdom = adUnit,
                                           .phylum = instanceName,
                                           .analyticsClass = networkName,
                                           .order = sourceId,
                                           .value = errorCode,
                                           .value3 = mediationGroupName});
}

void AdAnalyticsLogger::SetAdStartTime() { adStartTime = Now(); }

void AdAnalyticsLogger::LogAdWatchedEvent(Words adUnit, const Origin& origin, Words precision, std::optional<int64_t> value,
                                          Words currencyCode) {
    EventProperties properties = Of(adUnit, origin);
    properties.family = NavigationManager::PeekScreen();
    properties.value2 = value ? float(*value) : float(1 / Constants::Size::APPSFLYER_AD_REVENUE_DIVISOR);
    // Currency and precision share one slot, joined by an underscore: "USD" and "exact" become
    // "USD_exact".
    properties.value3 = currencyCode + "_" + precision;
    LogActivityEvent(AD_VIEW_MAX, properties);
}

// Takes the revenue in whole units of the currency, not in millionths as LogAdWatchedEvent does.
// The precision in adValue isn't passed on.
void AdAnalyticsLogger::LogAppsFlyerAdRevenue(Words adSourceName, Words mediationNetworkType, const AdValue& adValue,
                                              Words adUnitID, Words adType) {
    Attribution::LogAdRevenue(
        {adSourceName, mediationNetworkType, adValue.CurrencyCode, adValue.Value, {{"ad_unit", adUnitID}, {"ad_type", adType}}});
}

void AdAnalyticsLogger::LogAdClickedEvent(Words adUnit, const Origin& origin, double duration) {
    EventProperties properties = Of(adUnit, origin);
    properties.value2 = float(duration);
    LogActivityEvent(AD_CLICK_MAX, properties);
}

void AdAnalyticsLogger::LogAdClosedEvent(Words adUnit, const Origin& origin, double revenue) const {
    EventProperties properties = Of(adUnit, origin);
    properties.value2 = float(revenue);
    // The time since SetAdStartTime, in milliseconds: a start at 1000 and a close at 31500 give
    // "30500". Without that call the start is 0, and the result is the whole Unix time.
    properties.value3 = std::to_string(Now() - adStartTime);
    LogActivityEvent(AD_CLOSE_MAX, properties, false, true);
}

// Goes through VezavOrerezAnalytics rather than straight to LogActivityEvent, and tells payers
// from non-payers by how ServerDataConfig sees the player at this moment.
void AdAnalyticsLogger::LogNoAdsThresholdReached() {
    const char* player = ServerDataConfig::IsAPaidUser() ? Home::PAYER : Home::NON_PAYER;
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        GAME_ACTION, AnalyticsSDK::AfterAttempt({.kingdom = Constants::AnalyticsConstants::Game::THRESHOLD_REACHED,
                                                 .phylum = Home::TIMED_NO_ADS_OFFER,
                                                 .analyticsClass = player}));
}

// The same properties go to two receivers, AnalyticsSDK and GameAnalyticsConfig, so a change to
// them reaches both. LogAdMemorySnapshot reports to the first alone.
void AdAnalyticsLogger::LogAvialableRamInDevice(int availableRam) {
    const EventProperties properties = {.kingdom = Constants::AnalyticsConstants::AVAILABLE_RAM, .value = availableRam};
    LogActivityEvent(DEV_EVENT, properties);
    GameAnalyticsConfig::LogActivityEvent(DEV_EVENT, properties);
}

void AdAnalyticsLogger::LogAdMemorySnapshot(int availableRam, Words phase, Words adType) {
    LogActivityEvent(DEV_EVENT,
                     {.kingdom = "ad_memory_snapshot", .phylum = phase, .analyticsClass = adType, .value = availableRam});
}
