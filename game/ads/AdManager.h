#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Event.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/InterstitialAdPlacement.h"

// The way to all ads.
class AdManager {
public:
    // Of the rewarded ad that was shown last. Whoever shows one clears both first.
    static inline Event<> OnUserEarnedRewardEvent;
    static inline Event<> OnAdClosedEvent;

    static void TryInitializeAdsIfConsentAvailable() { NotBuiltYet(); }
    static bool IsInitalized() { return NotBuiltYet(); }
    static bool IsRewardedAdExhausted() { return NotBuiltYet(); }
    static bool IsRewardedEnable() { return NotBuiltYet(); }  // one is ready
    static void LoadRewarded(const std::string& /*calledFrom*/) { NotBuiltYet(); }
    static void ShowRewarded(AdPlacement /*placement*/) { NotBuiltYet(); }
    // Between levels. `index` says how often they may come.
    static bool WillShowInterstitial(int /*index*/, InterstitialAdPlacement /*placement*/) { return NotBuiltYet(); }
    static void ShowInterstitial(int /*index*/, InterstitialAdPlacement /*placement*/) { NotBuiltYet(); }
    static bool IsEnableRewardCoinsOnGameLose() { return NotBuiltYet(); }
    static bool IsEnableExtraCardsWithRewarded() { return NotBuiltYet(); }
    static bool IsEnable500CoinsWithRewarded() { return NotBuiltYet(); }
    static std::string GetLastUsedRewardedAdUnit() { return NotBuiltYet(); }
    static void InitializeGoogleMobileAdsConsent() { NotBuiltYet(); }
    static void RecoverAdStateIfNeeded() { NotBuiltYet(); }
};
