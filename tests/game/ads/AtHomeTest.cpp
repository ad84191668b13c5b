/*
 * Plays through the ads met outside a level: for coins before a level or a puzzle, for a life, for
 * a spin, and on the way home. A test comes home, taps to the button, skips or sits through the ad
 * and then compares the balance with the one before. The AdsAtHome tests run once for each network
 * in Networks. The others set up their own game, for cases such as a late reward or no ad at all.
 */
#include "engine/ui/Text.h"
#include "game/foundation/GameClock.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"
#include "game/rewards/RewardController.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"

using namespace WithAds;

namespace {

struct AdsAtHome : testing::TestWithParam<AdNetworkType> {
    Game game;

    void Tap(const char* name, double seconds = 0.8) {
        game.Tap(name);
        game.Pass(seconds);
    }
    // First skips the button's ad, then watches it.
    void SkipThenWatch(const char* button, const std::function<int()>& balance, const char* adSpace) {
        const int before = balance();
        Tap(button);
        SkipAd(game);
        // A skipped ad must pay nothing. The balance is compared only once the next ad is ready,
        // so a reward that comes a little late is caught too. What the watched ad pays is left to
        // the caller to check.
        ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
        game.Pass(0.1);
        EXPECT_EQ(balance(), before);
        Tap(button);
        SitThroughAd(game);
        EXPECT_EQ(Service().LastAdSpace, adSpace);
    }
};
INSTANTIATE_TEST_SUITE_P(Both, AdsAtHome, testing::ValuesIn(Networks), NetworkName);

}

TEST_P(AdsAtHome, CoinsBeforeALevelAndBackToItsPopup) {
    ComeHome(game, GetParam());
    const int before = Player().TotolCoins;
    Tap("LevelBtn");
    SkipThenWatch("RewardKeychain", ServerDataConfig::TotalCoins, "level_start_booster");
    ASSERT_TRUE(Appears(game, "TapOpenButton")) << game.Seen();
    EXPECT_FALSE(game.Sees("LevelStart"));
    Tap("TapOpenButton");
    EXPECT_TRUE(Appears(game, "LevelStart")) << game.Seen();
    // The skipped ad paid nothing, so the balance grows by one reward and a single grant is
    // reported.
    EXPECT_EQ(Player().TotolCoins, before + FirebaseData::GetLevelCostData(20).RewardAds);
    EXPECT_EQ(Told("ad_reward_granted").size(), 1);
}

TEST(AdsBeforeThePuzzle, PayWhatTheButtonSaysAndLeadBackToTheDogsPopup) {
    Game game;
    Words::OnlyEvents(game.Backend(), "davi_daily_puzzle");
    ComeHome(game, AdNetworkType::AppLovin, 30);
    for (const auto [button, popup] : {std::pair{"DailyPuzzleEventIcon", "DaviLevelStart"}, {"LevelBtn", "LevelStart"}}) {
        ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
        game.Tap(button);
        game.Pass(1);
        // The label is read before the tap, while the popup is still there, and compared at the
        // end with the coins that really came.
        const std::string offered = game.Find("RewardKeychain")->GetBelow<Text>()->Content();
        const int before = ServerDataConfig::TotalCoins();
        game.Tap("RewardKeychain");
        SitThroughAd(game);
        ASSERT_TRUE(Appears(game, "TapOpenButton")) << game.Seen();
        game.Pass(1);
        game.Tap("TapOpenButton");
        EXPECT_TRUE(Appears(game, popup)) << game.Seen();
        EXPECT_EQ(offered, fmt::format("<sprite index=0> {}", ServerDataConfig::TotalCoins() - before)) << popup;
        Await(game, Words::Home());
    }
}

TEST_P(AdsAtHome, ALife) {
    ComeHome(game, GetParam());
    ServerDataConfig::LivesData& stock = *ServerDataConfig::GetLivesData();
    stock.Lives = 0;
    // Counting from now, no life has come back through waiting, so the one at the end is the ad's.
    stock.LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
    Tap("LevelBtn");
    Tap("LevelStart/PlayBtn", 1.5);
    SkipThenWatch("WatchAdsButton", [&] { return stock.Lives; }, "extra_lives");
    Await(game, Words::Home());
    EXPECT_EQ(stock.Lives, 1);
}

TEST(AdsAtHomeToldLate, ALifeComesAllTheSame) {
    Game game;
    ComeHome(game);
    ServerDataConfig::LivesData& stock = *ServerDataConfig::GetLivesData();
    stock.Lives = 0;
    stock.LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
    LocalAds::Mishap = AdMishap::RewardMuchLater;
    for (const char* button : {"LevelBtn", "LevelStart/PlayBtn", "WatchAdsButton"}) {
        game.Tap(button);
        game.Pass(1.5);
    }
    SitThroughAd(game);
    // The reward arrives well after the ad has closed. It has to reach both the stock and the
    // number shown at home.
    game.Pass(7);
    EXPECT_EQ(stock.Lives, 1);
    EXPECT_NE(game.Seen().find(R"(LivesHUDLivesText "1")"), std::string::npos) << game.Seen();
}

TEST_P(AdsAtHome, ASpin) {
    ComeHome(game, GetParam());
    SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
    // With a single prize on the wheel the result is certain: three more Undo, from the watched ad
    // alone.
    RewardController::SaveSpinData({{"Undo", FirebaseData::SpecialPowers::Undo, 3, 100}});
    const auto undos = [] { return ServerDataConfig::UndoData()->Counts; };
    const int before = undos();
    Tap("SpinBtn");
    SkipThenWatch("AdSpinBtn", undos, "free_spin");
    EXPECT_TRUE(Appears(game, "PremiumSpinBtn", 15)) << game.Seen();
    EXPECT_EQ(undos(), before + 3);
}

TEST_P(AdsAtHome, TheWayHomeLeadsThroughAnAdWhateverBecomesOfIt) {
    Problems::Expect("The ad could not be shown");
    Begin(game, GetParam());
    for (const AdMishap mishap : {AdMishap::EndUnreported, AdMishap::DisplayFails, AdMishap::ShowUnanswered}) {
        SCOPED_TRACE(NameOf(mishap));
        ASSERT_TRUE(game.Until(AdManager::IsInterstitialAvailable));
        // Set only once an ad is loaded, so that showing it goes wrong and not loading it.
        LocalAds::Mishap = mishap;
        ProcessConfig::Instance->LoadScene("AdScene", false);
        ASSERT_TRUE(game.Until([] { return ProcessConfig::ActiveScene() == "AdScene"; }));
        // In the other two cases no ad comes up to sit through, yet the dashboard has to be back
        // within five seconds all the same.
        if (mishap == AdMishap::EndUnreported) SitThroughAd(game);
        EXPECT_TRUE(game.Until(ProcessConfig::IsDashboardSceneActive, 5));
        Await(game, Words::Home());
    }
}

TEST(AdsAtHomeWithoutWaiting, ANoticeSaysThatThereIsNoAd) {
    Game game;
    ComeHome(game);
    UsePayload("w2e_continuation", R"({"w2e_continuation_enabled": false})");
    game.Tap("LevelBtn");
    game.Pass(1);
    // The loaded ad is dropped and no new one can be had, so the tap on the button finds nothing
    // to show.
    Service().Expire(AdKind::Rewarded);
    LocalAds::Mishap = AdMishap::NoFill;
    game.Tap("RewardKeychain");
    game.Pass(1.5);
    EXPECT_TRUE(game.Sees("No Ads!") && !game.Sees("LevelStart")) << game.Seen();
    game.Tap("Try Again");
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("No Ads!"));
    game.Pass(1.5);
    // One report is for the tap on the button and one for Try Again. The notice goes away during
    // the second attempt, and closing it at the end leads back to the level's popup.
    EXPECT_EQ(Told("ad_unfilled_max").size(), 2);
    game.Tap("CloseBtn");
    game.Pass(1.5);
    EXPECT_TRUE(game.Sees("LevelStart") && !game.Sees("No Ads!")) << game.Seen();
}
