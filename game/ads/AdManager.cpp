#include "game/ads/AdManager.h"

#include "engine/data/Log.h"
#include "engine/outside/Consent.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/AdPrivacy.h"
#include "game/ads/AppLovinController.h"
#include "game/ads/GoogleMobileAdsConsentController.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/XMediatorController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/DevoreExperimentHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Persist.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"

COMPONENT(AdManager);

ENLIST(Ask::AreAdsInitialized, AdManager::IsInitalized);
ENLIST(Ask::IsRewardedAdReady, AdManager::IsRewardedEnable);
ENLIST(Ask::AreRewardedAdsExhausted, AdManager::IsRewardedAdExhausted);

using InterfaceData::IsRewardedAdProbability;

void AdManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    adNetwork = Get<AppLovinController>();
}

Ref<AdController> AdManager::Network() { return Instance ? Instance->adNetwork : nullptr; }

// ---- The start ----

Ref<GoogleMobileAdsConsentController> AdManager::ConsentController() {
    return Instance ? Instance->Get<GoogleMobileAdsConsentController>() : nullptr;
}

bool AdManager::ShouldShowAdsPrivacyButton() {
    return ConsentController() && Consent::PrivacyOptions() == PrivacyOptionsRequirement::Required;
}

void AdManager::TryInitializeAdsIfConsentAvailable() try {
    if (IsInitalized() || !ConsentController()) return;
    ConsentController()->CheckAndResetIfConsentExpired();
    if (Consent::CanRequestAds()) InitializeAds();
} catch (...) {
    AnalyticsSDK::LogException("AdManager.TryInitializeAdsIfConsentAvailable");
}

static void SyncFirebaseAnalyticsConsent() try {
    if (FirebaseConfig::Instance) FirebaseConfig::Instance->SyncFirebaseAnalyticsConsent(AdPrivacy::HasUserConsent());
} catch (...) {
    AnalyticsSDK::LogException("SyncFirebaseAnalyticsConsent");
}

void AdManager::InitializeGoogleMobileAdsConsent() try {
    if (!Instance) return;
    ConsentController()->CheckAndResetIfConsentExpired();
    ConsentController()->GatherConsent([](const Consent::Error& error) {
        if (error)
            Log::Error("Failed to gather consent with error: {}", *error);
        else
            Log::Info("Google Mobile Ads consent updated: {}", AdPrivacy::GetConsentStatus());
        SyncFirebaseAnalyticsConsent();
        if (Consent::CanRequestAds()) InitializeAds();
    });
} catch (...) {
    AnalyticsSDK::LogException("InitializeGoogleMobileAdsConsent");
}

void AdManager::InitializeAds() {
    if (!Instance || IsInitalized()) return;
    Instance->ApplyDevoreExperiment();
    Network()->Init();
}

void AdManager::ApplyDevoreExperiment() try {
    const bool isSecond = DevoreExperimentHelper::IsDevoreEnabled();
    if (isSecond && !Get<XMediatorController>()) Object().Add<XMediatorController>();
    adNetworkType = isSecond ? AdNetworkType::XMediator : AdNetworkType::AppLovin;
    if (isSecond)
        adNetwork = Get<XMediatorController>();
    else
        adNetwork = Get<AppLovinController>();
} catch (...) {
    AnalyticsSDK::LogException("AdManager.ApplyDevoreExperiment");
}

bool AdManager::IsInitalized() { return Network() && Network()->IsInitialized(); }
AdNetworkType AdManager::CurrentAdNetworkType() { return Instance ? Instance->adNetworkType : AdNetworkType::AppLovin; }

void AdManager::RecoverAdStateIfNeeded() {
    if (AppLovinController::Instance) AppLovinController::Instance->RecoverAdStateIfNeeded();
    if (XMediatorController::Instance) XMediatorController::Instance->RecoverAdStateIfNeeded();
}

void AdManager::TrackEvent(const AdTrackedEvent& event) try {
    if (Network()) Network()->TrackEvent(event);
} catch (...) {
    AnalyticsSDK::LogException("AdManager.TrackEvent");
}

// ---- Between levels ----

void AdManager::LoadInterstitial() {
    if (Network()) Network()->RequestAndLoadInterstitialAd();
}

bool AdManager::IsInterstitialAvailable() { return Network() && Network()->IsReady(AdKind::Interstitial); }
std::string AdManager::GetLastUsedInterstitialAdUnit() { return Network() ? Network()->Unit(AdKind::Interstitial) : ""; }

void AdManager::ShowInterstitial(int index, InterstitialAdPlacement placement) {
    if (WillShowInterstitial(index, placement)) Network()->DisplayPreparedInterstitialAd(placement, false);
}

bool AdManager::WillShowInterstitial(int index, InterstitialAdPlacement placement) {
    return Network() && Network()->WillShowInterstitialAd(index, placement);
}

void AdManager::DisplayPreparedInterstitial(InterstitialAdPlacement placement) {
    Network() ? Network()->DisplayPreparedInterstitialAd(placement, true) : RaiseInterstitialClosed();
}

void AdManager::RaiseInterstitialClosed() try { OnInterstitialClosed(); } catch (...) {
    AnalyticsSDK::LogException("AdManager.RaiseInterstitialClosed");
}

// ---- For a reward ----

void AdManager::LoadRewarded(const std::string& calledFrom) {
    if (Network()) Network()->RequestAndLoadRewardedAd(calledFrom);
}

bool AdManager::IsRewardedAdLoading() { return Network() && Network()->IsCaching(AdKind::Rewarded); }
bool AdManager::IsRewardedEnable() { return Network() && Network()->IsReady(AdKind::Rewarded); }
std::string AdManager::GetLastUsedRewardedAdUnit() { return Network() ? Network()->Unit(AdKind::Rewarded) : ""; }
bool AdManager::IsRewardedAdExhausted() { return !Instance || Instance->_isRewardedAdExhausted; }

void AdManager::SetIsRewardedAdExhausted(bool isExhausted) {
    if (Instance) Instance->_isRewardedAdExhausted = isExhausted;
}

void AdManager::ShowRewarded(AdPlacement placement) {
    AdEventTracker::TrackRewardedAdOpportunity(placement);
    Network() ? Network()->ShowRewardedAd(placement) : OnRewardedAdFailed();
}

bool AdManager::IsEnableExtraCardsWithRewarded() {
    return ExperimentHelper::ShouldShowRewardedAdOption() && IsRewardedAdProbability(InterfaceData::ExtraCards);
}

bool AdManager::IsEnable500CoinsWithRewarded() {
    return ExperimentHelper::ShouldShowRewardedAdOption() && IsAdForSpinAvailable();
}

bool AdManager::IsAdForSpinAvailable() {
    return Instance && IsRewardedAdProbability(InterfaceData::LevelWonAndSpin) && InterfaceData::CanWatchAd();
}

bool AdManager::IsEnableRewardCoinsOnGameLose() {
    return IsRewardedEnable() && IsRewardedAdProbability(InterfaceData::LevelLost);
}
