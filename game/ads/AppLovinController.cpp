#include "game/ads/AppLovinController.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "game/ads/AdPrivacy.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/playerdata/NetworkData.h"

COMPONENT(AppLovinController);

AppLovinController::AppLovinController()
    : AdController(Ads::First(), {.Platform = "AppLovin",
                                  .Class = "AppLovinController",
                                  .InitKingdom = "Init",
                                  .CleanupKingdom = "ad_cleanup_duration",
                                  .Tracker = "AppLovinEventTracker",
                                  .Displayed = "Displayed",
                                  .Hidden = "Hidden",
                                  .DisplayFailed = "DisplayFailed",
                                  .Rewarded = "Rewarded"}) {}

void AppLovinController::OnCreate() {
    if (Instance) return;  // a later one leaves with its AdManager
    Instance = this;
    AdController::OnCreate();
}

const std::string& AppLovinController::Unit(AdKind kind) const {
    return kind == AdKind::Rewarded ? Constants::AppLovin::rewardedAdUnitId() : Constants::AppLovin::interstitialAdUnitId();
}

void AppLovinController::StartService() {
    SetDataProcessingForCCPA();
    ApplyConsentToAppLovin();
    service_.Start(Constants::AppLovin::sdkKey(), Device::Facts().AppVersion);
}

void AppLovinController::OnStarted() {
    service_.SetUserId(AnalyticsSDK::GetInstallationId());
    service_.SetOption("verbose_logging", "false");
    service_.SetOption("disable_all_logs", "true");
}

// ---- Privacy ----

bool AppLovinController::GetDoNotSell() { return Ads::First().GetPrivacy().DoNotSell == true; }

void AppLovinController::ApplyConsentToAppLovin() try {
    service_.SetPrivacy({AdPrivacy::HasUserConsent(), AdPrivacy::ResolveDoNotSell(false)});
    AdPrivacy::LogPrivacyOptions(service_.GetPrivacy().HasUserConsent == true, GetDoNotSell());
} catch (...) {
    AnalyticsSDK::LogException("ApplyConsentToAppLovin");
}

void AppLovinController::RefreshDoNotSellFromCmp() try {
    const bool doNotSell = AdPrivacy::ResolveDoNotSell(true);
    service_.SetPrivacy({AdPrivacy::HasUserConsent(), doNotSell});
    RefreshMetaDataProcessingOptions(doNotSell);
} catch (...) {
    AnalyticsSDK::LogException("RefreshDoNotSellFromCmp");
}

void AppLovinController::SetDataProcessingForCCPA() try {
    RefreshMetaDataProcessingOptions(AdPrivacy::ResolveDoNotSell(false));
} catch (...) {
    AnalyticsSDK::LogException("ApplyMetaDataProcessingOptions");
}

// The social network among its advertisers wants to be told apart: limited data use, wherever it finds the player to be.
void AppLovinController::RefreshMetaDataProcessingOptions(bool doNotSell) {
    service_.SetOption("data_processing_options", doNotSell ? "LDU,0,0" : "");
}

// ---- Reports ----

AdAnalyticsLogger::Origin AppLovinController::OriginOfLoad(const Ads::Ad& ad) const {
    return {ad.DemandSource, ad.UnitId, ad.Network};
}

void AppLovinController::LogLoadFailed(AdKind kind, const Ads::Error& error) const {
    analyticsLogger.LogAdCacheFailedEvent(Unit(kind), error.Code, error.Message);
}

void AppLovinController::LogRevenue(AdKind kind, const Ads::Ad& ad) {
    LogWatched(kind, OriginOfLoad(ad), ad.Revenue, ad.RevenuePrecision);
    LogAttributionRevenue(kind, ad.Network, ad.Revenue, ad.RevenuePrecision);
    LogStoreRevenue(kind, ad);
}

void AppLovinController::LogClicked(AdKind kind, const Ads::Ad& ad) const {
    analyticsLogger.LogAdClickedEvent(Unit(kind), OriginOfLoad(ad), kind == AdKind::Interstitial ? ad.Revenue : 0);
    LogStoreClick(kind, ad, ad.Network);
}

void AppLovinController::LogClosed(AdKind kind, const Ads::Ad& ad) const {
    analyticsLogger.LogAdClosedEvent(Unit(kind), OriginOfLoad(ad), ad.Revenue);
}

// ---- The next ad ----

void AppLovinController::AfterDisplayFailed(AdKind kind, const Ads::Error& error, const std::string& tag) {
    const std::string details =
        fmt::format("{} ,{},{},{}", error.Name, error.AdapterCode.value_or(-1), error.AdapterMessage, error.Waterfall);
    AnalyticsSDK::LogException(std::runtime_error(error.Message), tag, Unit(kind), details, error.LoadFailureInfo);
    const bool isWanted = kind == AdKind::Rewarded || !OwnsNoAdsPack();
    if (isWanted && NetworkData::IsOnline() && !Unit(kind).empty()) service_.Load(kind, Unit(kind));
}

void AppLovinController::AfterCleanup(AdKind kind) {
    kind == AdKind::Rewarded ? RequestAndLoadRewardedAd("PostCleanup") : RequestAndLoadInterstitialAd();
}
