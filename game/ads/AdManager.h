#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/ads/AdAnalyticsLogger.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/InterstitialAdPlacement.h"

class AdController;
class GoogleMobileAdsConsentController;
struct AdTrackedEvent;

ENUM(AdNetworkType, AppLovin, GoogleAdMob, XMediator)

// The way to all ads. An experiment chooses which of two networks serves them, once the player's consent is settled. Before that,
// and in a scene without the manager, there are none. Features show their rewarded ads through RewardedAd.
class AdManager : public Component {
public:
    static inline Ref<AdManager> Instance;
    static inline AdAnalyticsLogger analyticsLogger;

    // ---- The start ----
    static void TryInitializeAdsIfConsentAvailable();  // never asks the player
    static void InitializeGoogleMobileAdsConsent();    // asks if that is needed, then starts
    static void InitializeAds();
    static bool IsInitalized();
    static AdNetworkType CurrentAdNetworkType();
    static void RecoverAdStateIfNeeded();  // of both networks, whenever the home screen starts

    // ---- Privacy, for the settings ----
    static Ref<GoogleMobileAdsConsentController> ConsentController();
    static bool ShouldShowAdsPrivacyButton();

    // ---- Between levels. `index` is the row of the remote table that says how likely one is. ----
    static void LoadInterstitial();
    static bool IsInterstitialAvailable();
    static void ShowInterstitial(int index, InterstitialAdPlacement placement);      // if one is due
    static bool WillShowInterstitial(int index, InterstitialAdPlacement placement);  // only decides; then comes:
    static void DisplayPreparedInterstitial(InterstitialAdPlacement placement);
    static void RaiseInterstitialClosed();
    static inline Event<> OnInterstitialClosed;  // however the attempt to show one ended
    static std::string GetLastUsedInterstitialAdUnit();

    // ---- For a reward ----
    static void LoadRewarded(const std::string& calledFrom);
    static bool IsRewardedAdLoading();
    static inline Event<bool> OnRewardedAdLoadingStateChanged;  // false also when loading failed
    static bool IsRewardedEnable();                             // one is ready
    static bool IsRewardedAvailable() { return IsRewardedEnable(); }
    // Nothing is worth waiting for: until the first has loaded, and after a button has waited twice in vain.
    static bool IsRewardedAdExhausted();
    static void SetIsRewardedAdExhausted(bool isExhausted);
    static void ShowRewarded(AdPlacement placement);
    static inline Event<> OnUserEarnedRewardEvent, OnAdClosedEvent;  // in either order
    static inline Event<> OnRewardedAdFailed;                        // in place of both
    static std::string GetLastUsedRewardedAdUnit();

    // Whether to offer one. Each call draws its luck anew.
    static bool IsEnableExtraCardsWithRewarded();
    static bool IsEnable500CoinsWithRewarded();
    static bool IsAdForSpinAvailable();
    static bool IsEnableRewardCoinsOnGameLose();

    static void TrackEvent(const AdTrackedEvent& event);

private:
    void OnCreate() override;
    void ApplyDevoreExperiment();
    static Ref<AdController> Network();

    Ref<AdController> adNetwork;
    AdNetworkType adNetworkType = AdNetworkType::AppLovin;
    bool _isRewardedAdExhausted = true;
};
