/*
 * Starts the ad service and keeps one ad of each kind loaded or on its way. Init leads to
 * OnInitComplete, which fills the cache for the first time, rewarded ad first. Later loads go
 * through RequestAndLoadInterstitialAd or RequestAndLoadRewardedAd to Load and are answered in
 * OnLoaded or OnLoadFailed. A caching flag per kind allows one load at a time, and a timer clears
 * it if no answer comes. The last part holds the helpers that build the tags and events for the
 * logs.
 */
#include "game/ads/AdController.h"

#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdPrivacy.h"
#include "game/ads/AdTrackedEvent.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"

using AnalyticsSDK::LogActivityEvent, AnalyticsSDK::LogException;
using Constants::AnalyticsEvents::DEV_EVENT, Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT;

// In seconds; more than the first caching waits, which reports its own time-out.
static constexpr double LongestLoad = 40;

bool AdController::OwnsNoAdsPack() { return ServerDataConfig::Player().hasPurchasedNoAdsPack; }

// The listeners have to be in place before Init, or the answer to the start could come with nobody
// listening.
void AdController::OnCreate() {
    service_.Started.Add(this, &AdController::OnInitComplete);
    service_.Loaded.Add(this, &AdController::OnLoaded);
    service_.LoadFailed.Add(this, &AdController::OnLoadFailed);
    ListenToShows();
}

// ---- The start ----

void AdController::Init() try {
    if (isInitialized_) return;
    if (isInitializing_)
        return LogActivityEvent(
            DEV_EVENT, {.kingdom = naming_.InitKingdom, .phylum = "Initializing", .analyticsClass = AnalyticsSDK::NowText()});
    // Set before the start, so that an answer that comes during StartService can clear it and
    // isn't overwritten afterwards.
    isInitializing_ = true;
    StartService();
} catch (...) {
    LogException(naming_.Tag + "Init");
    isInitializing_ = false;
}

// After a failure, the next start of the home screen tries again.
void AdController::OnInitComplete(const std::optional<Ads::Error>& error) try {
    // Cleared before the error is looked at, or Init would take the failed start for one still
    // under way and never try again.
    isInitializing_ = false;
    if (error) throw std::runtime_error(fmt::format("XMediator init failed: code={} desc={}", error->Code, error->Message));
    // Has to be true before the first caching starts, as both load methods turn back while it is
    // false.
    isInitialized_ = true;
    if (initialCaching_)
        LogInitAdCacheStep("sequence_skipped_reentry", "all");
    else
        initialCaching_ = Run(CacheInitialAdsSequentially());
    OnStarted();
} catch (...) {
    LogException(naming_.Tag + "OnInitComplete");
}

// One after the other: two at once are too much for a small device.
Task<> AdController::CacheInitialAdsSequentially() {
    LogInitAdCacheStep("sequence_start", "all");
    co_await CacheInitialAd(AdKind::Rewarded);
    co_await Seconds(1);
    co_await CacheInitialAd(AdKind::Interstitial);
    LogInitAdCacheStep("sequence_complete", "all");
}

// Starts a load and looks every quarter of a second whether it is over, whatever the outcome. If
// the third pause ends it, the log says "waited=0.75s". When no load was started, for instance
// offline, the flag is down at the first look and the wait is 0.00s.
Task<> AdController::CacheInitialAd(AdKind kind) {
    constexpr double patience = 30, pause = 0.25;
    LogInitAdCacheStep("cache_start", TypeOf(kind));
    kind == AdKind::Rewarded ? RequestAndLoadRewardedAd("SdkInitialized") : RequestAndLoadInterstitialAd();
    for (double waited = 0; waited < patience; waited += pause) {
        if (!IsCaching(kind)) co_return LogInitAdCacheStep("cache_settled", TypeOf(kind), fmt::format("waited={:.2f}s", waited));
        co_await Seconds(pause);
    }
    // Reports the delay without ending the load: its flag stays up until an answer comes or
    // GiveUpLoad clears it. The sequence moves on to the next kind meanwhile.
    LogException(std::runtime_error(fmt::format("Init ad cache timed out after {}s without load callback", patience)),
                 naming_.Class + ".CacheInitialAdsSequentially.Timeout", TypeOf(kind),
                 std::to_string(Device::AvailableMemoryInMB()));
}

// Catches its own exceptions, so that a failed report doesn't break off the caching sequence.
void AdController::LogInitAdCacheStep(const char* step, const char* adType, std::optional<std::string> detail) const try {
    LogActivityEvent(DEV_EVENT, {.kingdom = naming_.Kingdom + "CacheInitialAdsSequentially",
                                 .phylum = step,
                                 .analyticsClass = adType,
                                 .order = std::move(detail),
                                 .family = AnalyticsSDK::NowText(),
                                 .value = Device::AvailableMemoryInMB()});
} catch (...) {
    LogException(naming_.Class + ".LogInitAdCacheStep", step, adType);
}

// ---- Loading. A load that failed isn't tried again by the clock, but when an ad is wanted next. ----

void AdController::RequestAndLoadInterstitialAd() {
    constexpr auto operation = "RequestAndLoadInterstitialAd";
    constexpr AdKind kind = AdKind::Interstitial;
    try {
        if (IsCaching(kind)) return Tell(DEV_EVENT, operation, "already caching ad");
        if (!isInitialized_) return Tell(DEV_EVENT, operation, "Not Initialized");
        // Applies to interstitials alone, as does the check for the pack below: rewarded ads are
        // still loaded for players who own it.
        if (!InterfaceData::IsAdEnable() || !NetworkData::IsOnline()) return;
        if (OwnsNoAdsPack()) return Log::Info("Ad not requested: user purchased No Ads Pack.");
        if (Unit(kind).empty()) return;
        if (IsReady(kind)) return Tell(DEV_EVENT, operation, "Cache have already one ad");
        Load(kind, "");
    } catch (...) {
        // Load may have raised the flag before it threw. Left up, it would turn away further
        // requests until the timer runs out.
        SetCaching(kind, false);
        TellException(operation);
    }
}

void AdController::RequestAndLoadRewardedAd(const std::string& calledFrom) {
    constexpr auto operation = "RequestAndLoadRewardedAd";
    constexpr AdKind kind = AdKind::Rewarded;
    try {
        if (IsCaching(kind)) return Tell(DEV_EVENT, operation, "already caching ad", {calledFrom});
        if (!isInitialized_) return Tell(DEV_EVENT, operation, "Not Initialized", {calledFrom});
        if (!NetworkData::IsOnline() || Unit(kind).empty()) return;
        if (IsReady(kind)) return Tell(DEV_EVENT, operation, "Cache have already one ad", {calledFrom});
        Load(kind, calledFrom);
    } catch (...) {
        SetCaching(kind, false);
        TellException(operation, {calledFrom});
    }
}

void AdController::Load(AdKind kind, const std::string& calledFrom) {
    LogCacheRequested(kind, calledFrom);
    // Raised before the service is asked. An answer that came within the call would otherwise be
    // overwritten, and the flag would stay up with no load in flight.
    SetCaching(kind, true);
    service_.Load(kind, Unit(kind));
}

void AdController::LogCacheRequested(AdKind kind, const std::string& calledFrom) const {
    analyticsLogger.LogAdCacheRequestedEvent(Unit(kind), AdPrivacy::GetPrivacyOptionsRequirementStatusValue(),
                                             AdPrivacy::GetConsentStatus(), calledFrom);
}

void AdController::SetCaching(AdKind kind, bool isCaching) try {
    // Nothing happens when the value stays the same, so a repeated true doesn't start the timer
    // afresh, and AdManager hears of real changes only.
    if (std::exchange(isCaching_[int(kind)], isCaching) == isCaching) return;
    givingUpLoad_[int(kind)].Stop();
    if (isCaching) givingUpLoad_[int(kind)] = Run(GiveUpLoad(kind));
    if (kind == AdKind::Rewarded) AdManager::OnRewardedAdLoadingStateChanged(isCaching);
} catch (...) {
    LogException(naming_.Class + ".IsCachingRewardedAd.setter");
}

// While a load is in flight no other is asked for, so one that is never answered would be the last of this run.
Task<> AdController::GiveUpLoad(AdKind kind) {
    co_await Seconds(LongestLoad);
    // Emptied before SetCaching, which stops the timer it finds here and would otherwise stop this
    // very task.
    givingUpLoad_[int(kind)] = {};
    Tell(DEV_EVENT, "GiveUpLoad", "no callback", {TypeOf(kind)});
    SetCaching(kind, false);
}

void AdController::OnLoaded(AdKind kind, const Ads::Ad& ad) try {
    // Comes first, so that an exception in the steps below can't leave the flag up.
    SetCaching(kind, false);
    if (kind == AdKind::Rewarded) AdManager::SetIsRewardedAdExhausted(false);
    analyticsLogger.LogAdCacheCompletedEvent(Unit(kind), OriginOfLoad(ad));
    if (kind == AdKind::Rewarded) return;
    // Undoes the mark set by IsInterstitialAtHand. Both values are reset when an interstitial has
    // loaded, before it is shown.
    ServerDataConfig::Player().WasPreviousAdSuppressed = false;
    ServerDataConfig::Data()->CurrentData->AttemptSinceAdShown = 0;
} catch (...) {
    LogException(CallbackTag(kind, "Loaded"));
}

void AdController::OnLoadFailed(AdKind kind, const Ads::Error& error) try {
    SetCaching(kind, false);
    LogLoadFailed(kind, error);
} catch (...) {
    LogException(CallbackTag(kind, "LoadFailed"));
}

void AdController::RecoverAdStateIfNeeded() try {
    if (!isInitialized_ || !NetworkData::IsOnline()) return;
    ForgetLoads();
    // A reference, so the assignment below changes the flag in ProcessConfig itself.
    bool& isAdDisplaying = ProcessConfig::Instance->IsAdDisplaying;
    if (!isAdDisplaying && !IsCaching(AdKind::Rewarded) && !IsReady(AdKind::Rewarded)) RequestAndLoadRewardedAd("RecoverAdState");
    if (!service_.IsOnScreen()) isAdDisplaying = false;
} catch (...) {
    LogException(naming_.Tag + "RecoverAdStateIfNeeded");
}

// ---- Reports ----

void AdController::TrackEvent(const AdTrackedEvent& event) try {
    // Events from before the service has started are dropped, not kept for later.
    if (isInitialized_) service_.Track(event.Name, event.Parameters);
} catch (...) {
    LogException(naming_.Tracker + ".Track");
}

std::string AdController::CallbackTag(AdKind kind, const std::string& what) const {
    // For "Loaded" the tag ends in "OnRewardedAdLoaded" or "OnInterstitialLoaded".
    return naming_.Tag + (kind == AdKind::Rewarded ? "OnRewardedAd" : "OnInterstitial") + what;
}

void AdController::Tell(const char* eventName, const std::string& operation, const char* what,
                        std::vector<std::string> details) const {
    // The time follows the last detail, so its slot depends on how many there are: with none it
    // lands in analyticsClass, with one in order, with two in family. There are three slots, so
    // with three details the time is dropped.
    details.push_back(AnalyticsSDK::NowText());
    const auto detail = [&](size_t i) { return i < details.size() ? AnalyticsSDK::Text(details[i]) : std::nullopt; };
    LogActivityEvent(eventName, {.kingdom = naming_.Kingdom + operation,
                                 .phylum = what,
                                 .analyticsClass = detail(0),
                                 .order = detail(1),
                                 .family = detail(2)});
}

void AdController::TellException(const std::string& operation, std::vector<std::string> details) const {
    // Adds the message after the caller's details, which leaves room for one of them: {calledFrom}
    // becomes calledFrom, message, time. It takes no exception as an argument, and each call here
    // is made from inside a catch block.
    details.push_back(MessageOf());
    Tell(DEV_EXCEPTION_EVENT, operation, "Exception", std::move(details));
}
