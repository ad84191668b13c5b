#include "game/ads/XMediatorController.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "game/ads/AdPrivacy.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/foundation/constants/AdNetworks.h"

COMPONENT(XMediatorController);

using AnalyticsSDK::LogException;

static AdAnalyticsLogger::Origin OriginOf(const Ads::Ad& impression) {
    return {impression.Network, impression.ImpressionId, impression.MediationGroup};
}

XMediatorController::XMediatorController()
    : AdController(Ads::Second(), {.Platform = "Devore",
                                   .Class = "XMediatorController",
                                   .Kingdom = "XMediator.",
                                   .Tag = "XMediatorController.",
                                   .InitKingdom = "XMediatorInit",
                                   .CleanupKingdom = "xmediator_ad_cleanup_duration",
                                   .Tracker = "DevoreAppEventTracker",
                                   .Displayed = "Showed",
                                   .Hidden = "Dismissed",
                                   .DisplayFailed = "FailedToShow",
                                   .Rewarded = "EarnedReward"}) {}

void XMediatorController::OnCreate() {
    Instance = this;
    AdController::OnCreate();
}

const std::string& XMediatorController::Unit(AdKind kind) const {
    return kind == AdKind::Rewarded ? Constants::Devore::rewardedPlacementId() : Constants::Devore::interstitialPlacementId();
}

void XMediatorController::StartService() {
    service_.SetUserId(AnalyticsSDK::GetInstallationId());
    service_.SetPrivacy(BuildConsentInfo());
    service_.Start(Constants::Devore::appKey(), Device::Facts().AppVersion);
}

void XMediatorController::ForgetLoads() {
    for (const AdKind kind : ValuesOf<AdKind>()) SetCaching(kind, false);
}

// ---- The player ----

Ads::Privacy XMediatorController::BuildConsentInfo() try {
    const bool hasUserConsent = AdPrivacy::HasUserConsent(), doNotSell = AdPrivacy::ResolveDoNotSell(false);
    AdPrivacy::LogPrivacyOptions(hasUserConsent, doNotSell);
    return {hasUserConsent, doNotSell, false};
} catch (...) {
    LogException("XMediatorController.BuildConsentInfo");
    return {};
}

void XMediatorController::RefreshConsent() try {
    if (IsInitialized()) service_.SetPrivacy(BuildConsentInfo());
} catch (...) {
    LogException("XMediatorController.RefreshConsent");
}

void XMediatorController::RefreshUserProperties() try {
    if (IsInitialized()) service_.SetUserId(AnalyticsSDK::GetInstallationId());
} catch (...) {
    LogException("XMediatorController.RefreshUserProperties");
}

void XMediatorController::TrackPurchase(double amount, const std::string& currency, const std::string& sku,
                                        const std::string& name) try {
    if (IsInitialized())
        service_.Track("purchase", {{"amount", fmt::format("{}", amount)}, {"currency", currency}, {"sku", sku}, {"name", name}});
} catch (...) {
    LogException("XMediatorController.TrackPurchase");
}

// ---- Reports ----

void XMediatorController::TrackOpportunity(AdKind kind, const std::string& adSpace) try {
    service_.Track("ad_opportunity", {{"ad_type", TypeOf(kind)}, {"ad_space", adSpace}});
} catch (...) {
    LogException("XMediatorController.Track" + NameOf(kind) + "Opportunity");
}

void XMediatorController::LogLoadFailed(AdKind kind, const Ads::Error& error) const {
    const std::string& cause = error.Message.empty() ? error.Name : error.Message;
    analyticsLogger.LogAdCacheFailedEvent(Unit(kind), error.AdapterCode.value_or(error.Code),
                                          cause.empty() ? "Load failed" : cause);
}

// Three services hear of it, each whatever became of the others.
void XMediatorController::LogRevenue(AdKind kind, const Ads::Ad& ad) {
    constexpr auto precision = "estimated";
    const std::string tag = "XMediatorController.ReportImpressionOnCallbackThread";
    lastImpression_[int(kind)] = ad;
    try {
        if (!AppsFlyerManager::Instance || !AppsFlyerManager::Instance->hasAppsFlyerStarted)
            LogException(std::runtime_error("AppsFlyer not started at impression time; ad revenue may be dropped"), tag,
                         Unit(kind), TypeOf(kind));
        LogAttributionRevenue(kind, ad.Network.empty() ? Constants::Devore::NETWORK_NAME : ad.Network, ad.Revenue, precision);
    } catch (...) {
        LogException(tag + ".AppsFlyer", Unit(kind), TypeOf(kind));
    }
    LogStoreRevenue(kind, ad);
    try {
        LogWatched(kind, OriginOf(ad), ad.Revenue, precision);
    } catch (...) {
        LogException(tag + ".AdWatched", Unit(kind), TypeOf(kind));
    }
}

void XMediatorController::LogClicked(AdKind kind, const Ads::Ad& ad) const {
    analyticsLogger.LogAdClickedEvent(Unit(kind), {}, 0);
    LogStoreClick(kind, ad, "");
}

void XMediatorController::LogClosed(AdKind kind, const Ads::Ad&) const {
    const Ads::Ad& impression = lastImpression_[int(kind)];
    analyticsLogger.LogAdClosedEvent(Unit(kind), OriginOf(impression), impression.Revenue);
    LogCacheRequested(kind, "AutoReloadAfterDismiss");
}

void XMediatorController::AfterDisplayFailed(AdKind kind, const Ads::Error& error, const std::string& tag) {
    const std::string adapterCode = error.AdapterCode ? std::to_string(*error.AdapterCode) : "";
    LogException(std::runtime_error(error.Message), tag, Unit(kind), error.Name + "," + adapterCode);
}
