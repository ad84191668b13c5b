#pragma once

#include <string>

#include "engine/outside/Ads.h"
#include "engine/scene/Component.h"
#include "game/ads/AdAnalyticsLogger.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/InterstitialAdPlacement.h"

struct AdTrackedEvent;

// The game's side of an ad network: it keeps one ad of each kind loaded, shows it, and turns what the network says into the
// events of AdManager. The two networks differ in how they start, in who reloads, and in what they report.
class AdController : public Component {
public:
    // ---- Starting and loading: AdController.cpp ----
    void Init();
    bool IsInitialized() const { return isInitialized_; }
    virtual const std::string& Unit(AdKind kind) const = 0;
    bool IsReady(AdKind kind) const { return isInitialized_ && service_.IsReady(kind); }
    bool IsCaching(AdKind kind) const { return isCaching_[int(kind)]; }
    void RequestAndLoadInterstitialAd();
    void RequestAndLoadRewardedAd(const std::string& calledFrom);
    void RecoverAdStateIfNeeded();
    void TrackEvent(const AdTrackedEvent& event);

    // ---- Showing: AdController.Show.cpp ----
    bool WillShowInterstitialAd(int index, InterstitialAdPlacement adPlacement);
    void DisplayPreparedInterstitialAd(InterstitialAdPlacement adPlacement, bool fromAdScene);
    void ShowRewardedAd(AdPlacement currentPlacement);

protected:
    // How a network's reports name it and its steps
    struct Naming {
        std::string Platform, Class;
        std::string Kingdom, Tag;  // before the name of an operation, in events and in reports of failures
        std::string InitKingdom, CleanupKingdom, Tracker;
        std::string Displayed, Hidden, DisplayFailed, Rewarded;
    };
    AdController(Ads& service, Naming naming) : service_(service), naming_(std::move(naming)) {}

    // ---- What each network does in its own way ----
    virtual void StartService() = 0;
    virtual void OnStarted() {}
    virtual void ForgetLoads() {}  // when the home screen starts
    virtual void TrackOpportunity(AdKind, const std::string& /*adSpace*/) {}
    virtual AdAnalyticsLogger::Origin OriginOfLoad(const Ads::Ad& ad) const = 0;
    virtual void LogLoadFailed(AdKind kind, const Ads::Error& error) const = 0;
    virtual void LogRevenue(AdKind kind, const Ads::Ad& ad) = 0;
    virtual void LogClicked(AdKind kind, const Ads::Ad& ad) const = 0;
    virtual void LogClosed(AdKind kind, const Ads::Ad& ad) const = 0;
    virtual std::string FormatOf(AdKind kind, const Ads::Ad& ad) const = 0;
    virtual void AfterDisplayFailed(AdKind kind, const Ads::Error& error, const std::string& tag) = 0;
    virtual void AfterCleanup(AdKind) {}

    // ---- For them to use ----
    void OnCreate() override;
    void SetCaching(AdKind kind, bool isCaching);
    void LogCacheRequested(AdKind kind, const std::string& calledFrom) const;
    void LogStoreClick(AdKind kind, const Ads::Ad& ad, const std::string& source) const;
    void LogStoreRevenue(AdKind kind, const Ads::Ad& ad) const;
    void LogAttributionRevenue(AdKind kind, const std::string& source, double revenue, const std::string& precision) const;
    void LogWatched(AdKind kind, const AdAnalyticsLogger::Origin& origin, double revenue, const std::string& precision) const;
    static const char* TypeOf(AdKind kind) { return kind == AdKind::Rewarded ? "rewarded" : "interstitial"; }
    static bool OwnsNoAdsPack();

    Ads& service_;
    AdAnalyticsLogger analyticsLogger;

private:
    void OnInitComplete(const std::optional<Ads::Error>& error);
    Task<> CacheInitialAdsSequentially();
    Task<> CacheInitialAd(AdKind kind);
    void LogInitAdCacheStep(const char* step, const char* adType, std::optional<std::string> detail = {}) const;
    void Load(AdKind kind, const std::string& calledFrom);
    Task<> GiveUpLoad(AdKind kind);
    void OnLoaded(AdKind kind, const Ads::Ad& ad);
    void OnLoadFailed(AdKind kind, const Ads::Error& error);

    void ListenToShows();
    bool IsInterstitialAtHand();
    void Show(AdKind kind, const std::string& adSpace);
    Task<> WatchOver(AdKind kind);
    void OnDisplayed(AdKind kind, const Ads::Ad& ad);
    void OnRewarded();
    void OnHidden(AdKind kind, const Ads::Ad& ad);
    void OnDisplayFailed(AdKind kind, const Ads::Error& error);
    void EndShow(AdKind kind, bool wasShown);
    Task<> CleanupAfterAd(AdKind kind);

    std::string CallbackTag(AdKind kind, const std::string& what) const;
    // To the developers, with the time after the last of the details
    void Tell(const char* eventName, const std::string& operation, const char* what, std::vector<std::string> details = {}) const;
    void TellException(const std::string& operation, std::vector<std::string> details = {}) const;

    const Naming naming_;
    bool isInitializing_ = false, isInitialized_ = false;
    bool isCaching_[2] = {};
    Running initialCaching_, givingUpLoad_[2], watchingOver_;
    bool isRewardDue_ = false;  // a rewarded ad was shown, and hasn't paid yet
    std::optional<AdKind> displayed_;  // until its show has ended
};
