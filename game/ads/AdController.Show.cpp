/*
 * Carries an ad from the wish to show it to the moment the game goes on. An interstitial is first
 * asked for with WillShowInterstitialAd and then shown by DisplayPreparedInterstitialAd;
 * ShowRewardedAd does both in one call. Show starts a watch and hands over to the service, whose
 * callbacks arrive in OnDisplayed, OnRewarded, OnHidden and OnDisplayFailed. If they stay away,
 * WatchOver ends the wait. EndShow then clears the shared state and tells AdManager, so that
 * whoever waits can continue.
 */
#include "game/ads/AdController.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprites.h"
#include "engine/outside/StoreAnalytics.h"
#include "engine/time/Clock.h"
#include "game/ads/AdAfterLevel.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/screens/ProcessConfig.h"

using AnalyticsSDK::LogException;

// Sent along with every revenue figure in this file, so the revenue handed in has to be in dollars
// already.
static constexpr auto Dollars = "USD";
// With no ad on the screen and no word from the network, the game goes on after so many seconds.
static constexpr double LongestSilence = 3;

// The names by which a network knows the places of the game
static std::string AdSpaceAt(std::initializer_list<const char*> names, auto placement) {
    // The value of the enum is the index, so the lists below must keep the order of their enums.
    // For an interstitial, 2 gives "level_quit" and 3 is past the end and gives "unknown". A
    // negative value turns into a huge size_t and gives "unknown" too.
    return size_t(placement) < names.size() ? names.begin()[size_t(placement)] : "unknown";
}
static std::string AdSpaceOf(InterstitialAdPlacement placement) {
    return AdSpaceAt({"level_success", "level_failed", "level_quit"}, placement);
}
static std::string AdSpaceOf(AdPlacement placement) {
    return AdSpaceAt(
        {"level_start_booster", "coins_on_lose", "extra_cards", "extra_coins_on_win", "free_spin", "extra_lives", "movie_night"},
        placement);
}

static void SetAdDisplaying(bool isDisplaying) { ProcessConfig::Instance->IsAdDisplaying = isDisplaying; }
// With no FirebaseConfig instance this counts as up. Events are held back just when the instance
// exists and isn't initialized yet.
static bool IsStoreAnalyticsUp() { return !FirebaseConfig::Instance || FirebaseConfig::Instance->IsFirebaseInitialized; }

static void LogMemory(const char* phase, const char* adType) {
    AdAnalyticsLogger::LogAdMemorySnapshot(Device::AvailableMemoryInMB(), phase, adType);
}

static void LogMemoryBefore(const char* adType) {
    AdAnalyticsLogger::LogAvialableRamInDevice(Device::AvailableMemoryInMB());
    LogMemory("before_ad", adType);
}

// ---- Between levels ----

// One that is due and missing is made up for at the next chance.
bool AdController::IsInterstitialAtHand() {
    // More than a question: on a "no" it also logs the ad as unfilled, marks it as suppressed and
    // asks for a load. So call it just when an ad is really due. The load serves a later chance,
    // as this call returns false without waiting for it.
    if (IsReady(AdKind::Interstitial) && !OwnsNoAdsPack()) return true;
    analyticsLogger.LogUserAdUnfilledEvent(Unit(AdKind::Interstitial));
    ServerDataConfig::Player().WasPreviousAdSuppressed = true;
    RequestAndLoadInterstitialAd();
    return false;
}

bool AdController::WillShowInterstitialAd(int index, InterstitialAdPlacement adPlacement) try {
    // Asking IsDue counts as one end of a level, so this method too may be called just once per
    // level end. The opportunity and the request are logged after it, and so count due ads alone.
    if (!AdAfterLevel::IsDue(index, adPlacement)) return false;
    TrackOpportunity(AdKind::Interstitial, AdSpaceOf(adPlacement));
    analyticsLogger.LogUserAdRequestedEvent(Unit(AdKind::Interstitial));
    if (!IsInterstitialAtHand()) return false;
    LogMemoryBefore(TypeOf(AdKind::Interstitial));
    return true;
} catch (...) {
    TellException("WillShowInterstitialAd");
    return false;
}

void AdController::DisplayPreparedInterstitialAd(InterstitialAdPlacement adPlacement, bool fromAdScene) try {
    // Asks again, since the ad may be gone by the time the scene is ready. Without an ad the
    // closed event is raised at once, because the caller waits for it either way.
    if (!IsInterstitialAtHand()) return AdManager::RaiseInterstitialClosed();
    if (fromAdScene) LogMemory("before_ad_adscene", TypeOf(AdKind::Interstitial));
    Show(AdKind::Interstitial, AdSpaceOf(adPlacement));
    // Written when the show is asked for, not when the ad appears. If Show throws, the old time
    // stays.
    Preferences::SetInt(Constants::PlayerPrefsKeys::LAST_AD_SEEN_TIMESTAMP, int(DateTime::UtcNow().ToUnixSeconds()));
} catch (...) {
    TellException("DisplayPreparedInterstitialAd");
    // EndShow also stops a watch that Show may have started before the failure, and raises the
    // closed event for an interstitial.
    EndShow(AdKind::Interstitial, false);
}

// ---- For a reward ----

void AdController::ShowRewardedAd(AdPlacement currentPlacement) try {
    constexpr AdKind kind = AdKind::Rewarded;
    TrackOpportunity(kind, AdSpaceOf(currentPlacement));
    analyticsLogger.LogUserAdRequestedEvent(Unit(kind));
    // Remembered because the callback for the reward doesn't carry a placement: OnRewarded reads
    // it back to count the ad against the right one.
    if (W2EAdCappingManager::Instance) W2EAdCappingManager::Instance->SetCurrentPlacement(currentPlacement);
    if (!IsReady(kind)) {
        analyticsLogger.LogUserAdUnfilledEvent(Unit(kind));
        RequestAndLoadRewardedAd("OnRewardedAdDisplayFailed");
        // Ends as a failure at once, without waiting for the load just asked for. The player has
        // to ask again.
        return EndShow(kind, false);
    }
    LogMemoryBefore(TypeOf(kind));
    // Set before Show, so that a reward reported right away finds the flag.
    isRewardDue_ = true;
    Show(kind, AdSpaceOf(currentPlacement));
} catch (...) {
    TellException("ShowRewardedAd");
    EndShow(AdKind::Rewarded, false);
}

void AdController::OnRewarded() try {
    // Takes the flag and clears it in one step. A second callback for the same ad finds false and
    // pays nothing, as does one that follows a failed display that cleared the flag.
    if (!std::exchange(isRewardDue_, false)) return;
    // The reward, its count against the allowance, and the mark that nothing is left to recover
    OneSave::Of([] {
        AdManager::OnUserEarnedRewardEvent();
        RewardedAd::PayIfLate();
        if (const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance)
            capping->OnAdWatched(capping->GetCurrentPlacement());
        W2ERecoveryManager::ClearRecord();
    });
} catch (...) {
    LogException(CallbackTag(AdKind::Rewarded, naming_.Rewarded));
}

// ---- While an ad is on the screen ----

void AdController::ListenToShows() {
    // Wraps a report so that an exception in it is logged and doesn't reach the service that
    // called. The inner lambda captures by value, since it outlives this method. The other
    // handlers are added bare because they catch for themselves.
    const auto guarded = [this](const char* what, auto report) {
        return [this, what, report](AdKind kind, const Ads::Ad& ad) {
            try {
                (this->*report)(kind, ad);
            } catch (...) {
                LogException(CallbackTag(kind, what));
            }
        };
    };
    service_.Displayed.Add(this, &AdController::OnDisplayed);
    service_.RevenuePaid.Add(this, guarded("RevenuePaid", &AdController::LogRevenue));
    service_.Clicked.Add(this, guarded("Clicked", &AdController::LogClicked));
    service_.Rewarded.Add(this, &AdController::OnRewarded);
    service_.Hidden.Add(this, &AdController::OnHidden);
    service_.DisplayFailed.Add(this, &AdController::OnDisplayFailed);
}

void AdController::Show(AdKind kind, const std::string& adSpace) {
    analyticsLogger.SetAdStartTime();
    // Only one watch runs at a time. The new one has to be in place before the service is asked,
    // as OnHidden ignores a callback that finds no watch.
    watchingOver_.Stop();
    watchingOver_ = Run(WatchOver(kind));
    service_.Show(kind, adSpace);
}

// Networks lose callbacks, and somebody always waits for the end of an ad.
Task<> AdController::WatchOver(AdKind kind) {
    for (double silence = 0; silence < LongestSilence;) {
        co_await EndOfFrame();
        if (service_.IsOnScreen()) SetAdDisplaying(true);  // a scene that starts behind the ad clears all such flags
        // Counts silence in a row, in real seconds: two seconds of loading, then an ad of thirty,
        // then three of nothing end the loop at the last three. While the ad is on the screen the
        // count stays at 0, so a long ad is never cut off.
        silence = service_.IsOnScreen() ? 0 : silence + Clock::RealDelta();
        co_await NextFrame();
    }
    // Emptied first, because EndShow stops whatever is in watchingOver_, and that would be this
    // very task with its cleanup still to come.
    watchingOver_ = {};
    Tell(Constants::AnalyticsEvents::DEV_EVENT, "WatchOver", "no callback", {TypeOf(kind)});
    // An ad that was reported as displayed counts as shown, even if its end was never reported.
    // One that never appeared counts as failed. The comparison is made before EndShow resets
    // displayed_.
    EndShow(kind, displayed_ == kind);
    co_await CleanupAfterAd(kind);
}

void AdController::OnDisplayed(AdKind kind, const Ads::Ad& ad) try {
    if (!watchingOver_) watchingOver_ = Run(WatchOver(kind));  // it was given up, and has come after all
    displayed_ = kind;
    SetAdDisplaying(true);
    if (kind == AdKind::Interstitial && !ServerConfig::Instance->HasSeenNoAdsOffer) {
        analyticsLogger.LogNoAdsThresholdReached();
        // Left unset while the configurable ad trigger applies.
        if (!ExperimentHelper::IsConfigurableAdTriggerApplicable()) Preferences::SetInt("DidSeeInterstitialAd", 1);
    }
    if (IsStoreAnalyticsUp())
        StoreAnalytics::LogEvent(
            "ad_exposure", {{"ad_platform", naming_.Platform}, {"ad_unit_name", Unit(kind)}, {"ad_format", FormatOf(kind, ad)}});
} catch (...) {
    LogException(CallbackTag(kind, naming_.Displayed));
}

void AdController::OnHidden(AdKind kind, const Ads::Ad& ad) {
    if (!watchingOver_) return;  // it has ended already
    // The reports have a try of their own, so that an exception in one of them can't keep EndShow
    // below from running and leave the game waiting.
    try {
        if (kind == AdKind::Interstitial && ExperimentHelper::ShouldUpdateAdCountForConfigurablePopup())
            ServerDataConfig::Player().AdData->TotalAutomaticAdViewedCount++;
        LogClosed(kind, ad);
        LogMemory("after_ad", TypeOf(kind));
    } catch (...) {
        LogException(CallbackTag(kind, naming_.Hidden));
    }
    EndShow(kind, true);
    // Not kept in watchingOver_, so starting the next ad doesn't stop this cleanup.
    Run(CleanupAfterAd(kind));
}

void AdController::OnDisplayFailed(AdKind kind, const Ads::Error& error) {
    const std::string tag = CallbackTag(kind, naming_.DisplayFailed);
    // One that was given up may have come late and be in the way: then it takes the place of this one, and pays for it.
    if (displayed_ != kind || !service_.IsOnScreen()) {
        // Skipped while an earlier ad of the same kind is on the screen: that one keeps its watch
        // and its claim to the reward, and OnHidden ends it later.
        if (kind == AdKind::Rewarded) isRewardDue_ = false;
        EndShow(kind, false);
    }
    try {
        if (kind == AdKind::Interstitial) SetCaching(kind, false);
        AfterDisplayFailed(kind, error, tag);
    } catch (...) {
        LogException(tag);
    }
}

// Every attempt to show an ad ends here.
void AdController::EndShow(AdKind kind, bool wasShown) try {
    // The watch goes first, so it can't end the same ad a second time.
    watchingOver_.Stop();
    displayed_.reset();
    SetAdDisplaying(false);
    // Raised whether the ad was shown or not: wasShown makes a difference for rewarded ads alone.
    if (kind == AdKind::Interstitial) return AdManager::RaiseInterstitialClosed();
    // An ad that is over can't be lost with the app any more, and one that was skipped must not be paid after all.
    W2ERecoveryManager::ClearRecord();
    wasShown ? AdManager::OnAdClosedEvent() : AdManager::OnRewardedAdFailed();
} catch (...) {
    LogException(CallbackTag(kind, naming_.Hidden));
}

// Makes room before the next ad is loaded.
Task<> AdController::CleanupAfterAd(AdKind kind) {
    co_await NextFrame();
    const DateTime began = DateTime::UtcNow();
    Sprites::UnloadUnused();
    // How long the unloading held up the game, in milliseconds. It is sent as text.
    const int64_t took = DateTime::UtcNow().ToUnixMilliseconds() - began.ToUnixMilliseconds();
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EVENT,
        {.kingdom = naming_.CleanupKingdom, .phylum = TypeOf(kind), .analyticsClass = std::to_string(took)});
    // Gives the freed memory a second to show before it is measured for comparison with "after_ad"
    // and "before_ad".
    co_await Seconds(1);
    LogMemory("after_cleanup", TypeOf(kind));
    AfterCleanup(kind);
}

// ---- What an ad has brought in ----

void AdController::LogStoreClick(AdKind kind, const Ads::Ad& ad, const std::string& source) const try {
    if (!IsStoreAnalyticsUp()) return;
    StoreAnalytics::LogEvent("ad_click", {{"ad_platform", naming_.Platform},
                                          {"ad_source", source},
                                          {"ad_unit_name", Unit(kind)},
                                          {"ad_format", FormatOf(kind, ad)}});
} catch (...) {
    LogException(naming_.Tag + "LogFirebaseAdClick");
}

void AdController::LogStoreRevenue(AdKind kind, const Ads::Ad& ad) const try {
    // Thrown to reach the catch below, so that lost revenue leaves an entry in the log. A click
    // that comes too early is dropped silently in LogStoreClick.
    if (!IsStoreAnalyticsUp()) throw std::runtime_error("Firebase Not Initialised");
    StoreAnalytics::LogEvent("ad_impression", {{"ad_platform", naming_.Platform},
                                               {"ad_source", ad.Network},
                                               {"ad_unit_name", Unit(kind)},
                                               {"ad_format", FormatOf(kind, ad)},
                                               {"value", ad.Revenue},
                                               {Constants::AnalyticsConstants::CURRENCY, Dollars}});
} catch (...) {
    LogException(naming_.Tag + "LogFirebaseAdRevenue");
}

// The attribution service knows only the first network as a mediator, and hears of both under that name.
void AdController::LogAttributionRevenue(AdKind kind, const std::string& source, double revenue,
                                         const std::string& precision) const {
    namespace Types = Constants::Appsflyer::Events;
    analyticsLogger.LogAppsFlyerAdRevenue(source, "ApplovinMax", {revenue, Dollars, precision}, Unit(kind),
                                          kind == AdKind::Rewarded ? Types::AD_TYPE_REWARDED : Types::AD_TYPE_INTERSTITIAL);
}

// The cast cuts off the fraction instead of rounding: 0.0123 dollars become 12300, and anything
// clearly under one millionth becomes 0.
void AdController::LogWatched(AdKind kind, const AdAnalyticsLogger::Origin& origin, double revenue,
                              const std::string& precision) const {
    // The nudge keeps 0.0123 dollars from becoming 12299 millionths.
    const auto millionths = int64_t(revenue * Constants::Size::APPSFLYER_AD_REVENUE_DIVISOR + 1e-6);
    analyticsLogger.LogAdWatchedEvent(Unit(kind), origin, precision, millionths, Dollars);
}
