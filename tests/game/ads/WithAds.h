#pragma once

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/outside/LocalAds.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/developer/Words.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/Await.h"
#include "tests/game/Watching.h"

// For tests of ads, on the whole game.
namespace WithAds {

inline constexpr AdNetworkType Networks[] = {AdNetworkType::AppLovin, AdNetworkType::XMediator};
inline std::string NetworkName(const testing::TestParamInfo<AdNetworkType>& info) { return NameOf(info.param); }

using ServerDataConfig::Player;
inline LocalAds& Service() {
    return AdManager::CurrentAdNetworkType() == AdNetworkType::XMediator ? LocalAds::Second() : LocalAds::First();
}

// A player on that level, in an empty scene. Ads haven't started.
inline void Arrive(Game& game, AdNetworkType network = AdNetworkType::AppLovin, int level = 20) {
    game.Backend().ForceVariant("devore_ad", network == AdNetworkType::XMediator ? "devore" : "control");
    Await(game, Words::BecomePlayer(level));
    game.Pass(1);
    ProcessConfig::Instance->ResetProcess();
    InputController::Instance->EnableInput();
}

// The same with an ad of each kind loaded
inline void Begin(Game& game, AdNetworkType network = AdNetworkType::AppLovin, int level = 20) {
    Arrive(game, network, level);
    AdManager::InitializeAds();
    EXPECT_TRUE(game.Until([] { return AdManager::IsRewardedEnable() && AdManager::IsInterstitialAvailable(); }));
    EXPECT_EQ(AdManager::CurrentAdNetworkType(), network);
    game.Pass(0.3);
}

inline void GoHome(Game& game) {
    ProcessConfig::Instance->LoadScene("Dashboard", true);
    Await(game, Words::Home());
}

// The same on the bare home screen
inline void ComeHome(Game& game, AdNetworkType network = AdNetworkType::AppLovin, int level = 20) {
    Begin(game, network, level);
    GoHome(game);
}

inline bool Appears(Game& game, const char* name, double seconds = 10) {
    // Looking at the screen takes longer than a frame does.
    for (double waited = 0; waited < seconds && !game.Sees(name); waited += 0.1) game.Pass(0.1);
    return game.Sees(name);
}

inline void SitThroughAd(Game& game) {
    ASSERT_TRUE(Appears(game, "CloseAdBtn")) << game.Seen();
    game.Tap("CloseAdBtn");
    game.Pass(0.2);
}

inline void SkipAd(Game& game) {
    ASSERT_TRUE(Appears(game, "SkipAdBtn")) << game.Seen();
    game.Tap("SkipAdBtn");
    game.Pass(0.2);
}

}
