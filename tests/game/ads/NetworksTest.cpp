#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Attribution.h"
#include "engine/outside/StoreAnalytics.h"
#include "engine/time/Clock.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/rewards/TimedPeriod.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"

using namespace WithAds;
using enum AdMishap;

namespace {

constexpr auto Won = InterstitialAdPlacement::OnLevelSuccess;

struct AdNetworks : testing::TestWithParam<AdNetworkType> {
    Game game;
    std::vector<bool> answers;
    int paid = 0;

    bool IsFirst() const { return GetParam() == AdNetworkType::AppLovin; }

    static Task<> Watching(AdNetworks* test, AdPlacement placement) {
        const RewardedAd::Offer offer{
            .Placement = placement, .Reward = {{W2ERecoveryRewardType::Coins, 100}}, .Tag = "Test", .OnEarned = [test] {
                test->paid++;
            }};
        test->answers.push_back(co_await RewardedAd::Watch(offer));
    }
    void Watch(AdPlacement placement = AdPlacement::MovieNight) { Start(Watching(this, placement)); }

    // The player has the game back, and the next ad comes.
    void ExpectAllClear() {
        game.Pass(4);
        LocalAds::Mishap = None;
        EXPECT_FALSE(ProcessConfig::Instance->InProcess(false));
        EXPECT_EQ(Clock::Scale(), 1);
        EXPECT_FALSE(Player().W2ERecoveryRecord->IsActive);
        EXPECT_TRUE(game.Until([] { return AdManager::IsRewardedEnable() && AdManager::IsInterstitialAvailable(); }));
    }
    static void AdAfterEveryLevel() {
        UsePayload("exploratory_pauses",
                   R"({"LevelRanges": [{"SR": 1, "ER": -1, "DA": true, "LF": -1, "TCD": -1, "SSAFFAOTD": true}]})");
    }
};
INSTANTIATE_TEST_SUITE_P(Both, AdNetworks, testing::ValuesIn(Networks), NetworkName);

}

TEST_P(AdNetworks, AWatchedAdPaysOnceHoweverItIsReported) {
    Begin(game, GetParam());
    for (const AdMishap mishap : {None, RewardEarly, RewardAfterClose, CloseUnreported, ReportsTwice}) {
        SCOPED_TRACE(NameOf(mishap));
        answers = {}, paid = 0;
        const int coins = Player().TotolCoins, left = W2EAdCappingManager::Instance->GetRemainingInventory();
        LocalAds::Mishap = mishap;
        Watch(AdPlacement::OnLevelEnd);
        ASSERT_TRUE(Appears(game, "CloseAdBtn"));
        EXPECT_TRUE(ProcessConfig::Instance->IsAdDisplaying) << "neither revenue nor reward ends an ad";
        EXPECT_TRUE(answers.empty());
        SitThroughAd(game);
        ExpectAllClear();
        EXPECT_EQ(answers, std::vector{true});
        EXPECT_EQ(paid, 1);
        EXPECT_EQ(Player().TotolCoins, coins) << "and not as a late reward too";
        EXPECT_EQ(W2EAdCappingManager::Instance->GetRemainingInventory(), left - 1);
    }
}

TEST_P(AdNetworks, ASkippedOrFailedAdPaysNothingAndHoldsNobodyUp) {
    Problems::Expect("The ad could not be shown");
    Begin(game, GetParam());
    const int coins = Player().TotolCoins;
    for (const AdMishap mishap :
         {None, RewardEarly, RewardAfterClose, EndUnreported, ReportsTwice, DisplayLate, DisplayFails, ShowUnanswered}) {
        SCOPED_TRACE(NameOf(mishap));
        answers = {};
        LocalAds::Mishap = mishap;
        Watch(AdPlacement::OnLevelEnd);
        if (mishap != DisplayFails && mishap != ShowUnanswered) SkipAd(game);
        ExpectAllClear();
        EXPECT_EQ(answers, std::vector{false});
        if (mishap == DisplayFails) Service().Rewarded();  // a slip of the network
    }
    EXPECT_EQ(paid, 0);
    EXPECT_EQ(Player().TotolCoins, coins);
    EXPECT_EQ(W2EAdCappingManager::Instance->GetRemainingInventory(), 5);
}

TEST_P(AdNetworks, ARewardThatComesWhenNobodyWaitsIsPaidAllTheSame) {
    Begin(game, GetParam());
    for (const AdMishap mishap : {RewardMuchLater, DisplayLate}) {
        SCOPED_TRACE(NameOf(mishap));
        answers = {};
        const int coins = Player().TotolCoins;
        LocalAds::Mishap = mishap;
        Watch();
        ASSERT_TRUE(Appears(game, "CloseAdBtn", 12));
        SitThroughAd(game);
        ExpectAllClear();
        EXPECT_EQ(answers, std::vector{false});
        EXPECT_EQ(Player().TotolCoins, coins + 100);
    }
    EXPECT_EQ(paid, 0) << "the caller has gone";
}

TEST_P(AdNetworks, AnAdThatHasExpiredIsAnsweredAndLoadedAnew) {
    Begin(game, GetParam());
    Service().Expire(AdKind::Rewarded);
    Watch();
    game.Pass(0.3);
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_EQ(Told("ad_unfilled_max").size(), 1);
    EXPECT_EQ(Told("ad_cache_requested_max").back().order, "OnRewardedAdDisplayFailed");
    ExpectAllClear();
}

TEST_P(AdNetworks, TheGameStandsStillBehindOneAdAtATime) {
    Begin(game, GetParam());
    Watch();
    Watch();
    EXPECT_EQ(answers, std::vector{false});
    ASSERT_TRUE(Appears(game, "SkipAdBtn"));
    const double gameTime = Clock::Now();
    const DateTime time = GameClock::UtcNow();
    ProcessConfig::Instance->ResetProcess();
    game.Pass(20);
    EXPECT_EQ(Clock::Now(), gameTime);
    EXPECT_NEAR((GameClock::UtcNow() - time).TotalSeconds(), 20, 1);
    EXPECT_TRUE(ProcessConfig::Instance->IsAdDisplaying);
    game.Back();
    game.Pass(0.2);
    EXPECT_EQ(answers, (std::vector{false, true}));
}

TEST_P(AdNetworks, AnAdsLifeIsReported) {
    Begin(game, GetParam());
    const std::string unit = AdManager::GetLastUsedRewardedAdUnit(), platform = IsFirst() ? "AppLovin" : "Devore";
    EXPECT_EQ(unit, IsFirst() ? "83b0d9852ed0c019" : "O3YVHQN61W59JDIJ");
    std::vector<std::string> steps;
    for (const EventProperties& step :
         Told("dev_event", IsFirst() ? "CacheInitialAdsSequentially" : "XMediator.CacheInitialAdsSequentially"))
        steps.push_back(*step.phylum + " " + *step.analyticsClass);
    EXPECT_EQ(steps,
              (std::vector<std::string>{"sequence_start all", "cache_start rewarded", "cache_settled rewarded",
                                        "cache_start interstitial", "cache_settled interstitial", "sequence_complete all"}));
    EXPECT_EQ(Told("ad_cache_requested_max", unit).at(0),
              (EventProperties{.kingdom = unit, .phylum = "Required", .analyticsClass = "Obtained", .order = "SdkInitialized"}));
    EXPECT_EQ(Service().UserId, AnalyticsSDK::GetInstallationId());

    Watch();
    ASSERT_TRUE(Appears(game, "LearnMoreBtn"));
    game.Tap("LearnMoreBtn");
    SitThroughAd(game);
    game.Pass(2);
    EXPECT_EQ(Service().LastAdSpace, "movie_night");
    const EventProperties view = Told("ad_view_max", unit).at(0), close = Told("ad_close_max", unit).at(0);
    EXPECT_EQ(view.value2, 12500);
    EXPECT_EQ(view.value3, IsFirst() ? "USD_exact" : "USD_estimated");
    EXPECT_EQ(view.phylum, IsFirst() ? "Market Square" : "Town Crier");
    EXPECT_EQ(close.analyticsClass, IsFirst() ? unit : "impression-0");
    EXPECT_NEAR(std::stoi(*close.value3), 6100, 200);
    EXPECT_EQ(Told("ad_click_max", unit).size(), 1);
    EXPECT_EQ(Told("ad_cache_requested_max", unit).back().order, IsFirst() ? "PostCleanup" : "AutoReloadAfterDismiss");
    EXPECT_EQ(StoreAnalytics::Logged("ad_impression").at(0),
              (StoreAnalytics::Parameters{{"ad_platform", platform},
                                          {"ad_source", "Town Crier"},
                                          {"ad_unit_name", unit},
                                          {"ad_format", IsFirst() ? "REWARDED" : "rewarded"},
                                          {"value", 0.0125},
                                          {"currency", "USD"}}));
    EXPECT_EQ(Attribution::TheDevice().AdRevenues.at(0).Details,
              (Attribution::Values{{"ad_unit", unit}, {"ad_type", "rewarded_ad"}}));
}

TEST_P(AdNetworks, HearOfTheGameOnceTheyHaveStarted) {
    Arrive(game, GetParam());
    AdEventTracker::TrackGameShopEnter();
    AdManager::InitializeAds();
    AdManager::InitializeAds();
    EXPECT_EQ(Told("dev_event", IsFirst() ? "Init" : "XMediatorInit").size(), 1);
    ASSERT_TRUE(game.Until(AdManager::IsInitalized));
    AdEventTracker::TrackVirtualResourceTransaction(0, true);
    AdEventTracker::TrackVirtualResourceTransaction(25, false);
    AdEventTracker::TrackLevelComplete(12, false);
    EXPECT_EQ(Service().Tracked, (std::vector<LocalAds::TrackedEvent>{
                                     {"virtual_resource_transaction", {{"value", "-25"}, {"resource_type", "COINS"}}},
                                     {"level_complete", {{"value", "12"}, {"result", "loss"}}}}));
    EXPECT_EQ(Told("ad_event_tracked").back(), (EventProperties{.kingdom = "ad_event_tracked",
                                                                .phylum = "level_complete",
                                                                .analyticsClass = "12_loss",
                                                                .order = NameOf(GetParam())}));
}

TEST_P(AdNetworks, ALoadThatFailsResetsNothing) {
    Arrive(game, GetParam());
    LocalAds::Mishap = NoFill;
    Player().WasPreviousAdSuppressed = true;
    ServerDataConfig::Data()->CurrentData->AttemptSinceAdShown = 3;
    AdManager::InitializeAds();
    game.Pass(5);
    EXPECT_EQ(Told("ad_cache_failed_max").size(), 2);
    EXPECT_EQ(Told("ad_cache_failed_max").back().value, 204);
    EXPECT_TRUE(AdManager::IsRewardedAdExhausted());
    EXPECT_TRUE(Player().WasPreviousAdSuppressed);
    EXPECT_EQ(ServerDataConfig::AttemptSinceAdShown(), 3);

    LocalAds::Mishap = None;
    AdManager::RecoverAdStateIfNeeded();
    AdManager::LoadInterstitial();
    game.Pass(1);
    EXPECT_FALSE(AdManager::IsRewardedAdExhausted());
    EXPECT_FALSE(Player().WasPreviousAdSuppressed);
    EXPECT_EQ(ServerDataConfig::AttemptSinceAdShown(), 0);
}

TEST_P(AdNetworks, ALoadWithoutAnswerIsGivenUpAfterHalfAMinute) {
    Problems::Expect("Init ad cache timed out after 30s without load callback");
    Arrive(game, GetParam());
    LocalAds::Mishap = LoadUnanswered;
    AdManager::InitializeAds();
    game.Pass(29);
    LocalAds::Mishap = None;
    EXPECT_FALSE(AdManager::IsInterstitialAvailable());
    EXPECT_TRUE(game.Until(AdManager::IsInterstitialAvailable, 8));
    EXPECT_TRUE(game.Until([] { return !AdManager::IsRewardedAdLoading(); }));
    AdManager::RecoverAdStateIfNeeded();
    EXPECT_TRUE(game.Until(AdManager::IsRewardedEnable));
}

TEST_P(AdNetworks, ALaterLoadWithoutAnswerIsNotTheLast) {
    Begin(game, GetParam());
    Service().Expire(AdKind::Interstitial);
    LocalAds::Mishap = LoadUnanswered;
    AdManager::LoadInterstitial();
    LocalAds::Mishap = None;
    game.Pass(41);
    AdManager::LoadInterstitial();
    EXPECT_TRUE(game.Until(AdManager::IsInterstitialAvailable));
}

TEST_P(AdNetworks, EveryInterstitialEndsOnce) {
    Problems::Expect("The ad could not be shown");
    Begin(game, GetParam());
    AdAfterEveryLevel();
    int ends = 0;
    AdManager::OnInterstitialClosed.Add([&] { ends++; });
    for (const AdMishap mishap : {None, ReportsTwice, CloseUnreported, DisplayFails, ShowUnanswered}) {
        SCOPED_TRACE(NameOf(mishap));
        ends = 0;
        LocalAds::Mishap = mishap;
        AdManager::ShowInterstitial(3, Won);
        EXPECT_EQ(Preferences::GetInt("LastAdSeenTimeStamp"), Device::UtcNow().ToUnixSeconds());
        if (mishap != DisplayFails && mishap != ShowUnanswered) SitThroughAd(game);
        ExpectAllClear();
        EXPECT_EQ(ends, 1);
    }
    ends = 0;
    ASSERT_TRUE(AdManager::WillShowInterstitial(3, Won));
    Service().Expire(AdKind::Interstitial);
    AdManager::DisplayPreparedInterstitial(Won);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(Player().WasPreviousAdSuppressed);
    ExpectAllClear();
}

TEST_P(AdNetworks, WhoHasPaidSeesOnlyTheAdsTheyAskFor) {
    Begin(game, GetParam());
    AdAfterEveryLevel();
    Player().hasPurchasedNoAdsPack = true;
    EXPECT_FALSE(AdManager::WillShowInterstitial(3, Won));
    Watch();
    SitThroughAd(game);
    EXPECT_EQ(paid, 1);

    Player().hasPurchasedNoAdsPack = false;
    EXPECT_TRUE(AdManager::WillShowInterstitial(3, Won));
    TimedPeriod::NoAds.Grant(600);
    EXPECT_FALSE(AdManager::WillShowInterstitial(3, Won));
}

TEST(AdNetworksStart, TheSecondTriesAgainAfterAFailure) {
    Problems::Expect("XMediator init failed: code=1");
    Game game;
    Arrive(game, AdNetworkType::XMediator);
    LocalAds::Mishap = StartFails;
    AdManager::InitializeAds();
    game.Pass(1);
    EXPECT_FALSE(AdManager::IsInitalized());
    LocalAds::Mishap = None;
    AdManager::InitializeGoogleMobileAdsConsent();
    EXPECT_TRUE(game.Until(AdManager::IsRewardedEnable));
}
