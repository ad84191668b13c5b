#include "engine/content/Templates.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/W2EAdCappingData.h"
#include "tests/Payloads.h"
#include "tests/game/ads/WithAds.h"

using namespace WithAds;
using enum AdPlacement;

namespace {

// The button for three more cards, by itself
struct WatchButton : testing::Test {
    Game game;
    Ref<W2EAdCappingBadge> badge;
    int adsBegun = 0;

    WatchButton() {
        Begin(game);
        badge = Templates::Make("Popups/Level/PlayOnOptions")->GetBelow<W2EAdCappingBadge>();
        badge->Object().SetActive(true);
        badge->Get<Button>()->SetOperation("");
        badge->Get<Button>()->Tap.Add(
            [this] { adsBegun += !RewardedAd::IsCapped(OnExtraCards) && RewardedAd::IsReadyOrLoad(badge); });
    }
    void Tap() {
        game.Tap("WatchAdButton");
        game.Pass(0.4);
    }
    static W2EAdCappingManager& Capping() { return *W2EAdCappingManager::Instance; }
};

}

TEST_F(WatchButton, TheAllowanceIsFullAgainTwoHoursAfterItsFirstAd) {
    Capping().OnAdWatched(OnLevelStart);
    game.BeAway(1);
    game.Pass(1);
    for (const AdPlacement placement : {OnFreeSpinWithAds, MovieNight, OnLevelEnd, ExtraLifes}) Capping().OnAdWatched(placement);
    EXPECT_TRUE(game.Sees("2")) << "the wheel and the movie night aren't capped";
    EXPECT_FLOAT_EQ(game.Find("AllowanceFill")->Get<Image>()->Amount(), 0.4f);
    for (int i = 0; i < 3; ++i) Capping().OnAdWatched(OnExtraCards);
    EXPECT_EQ(Player().W2EAdCapping->AdsWatchedCount, 5);

    EXPECT_TRUE(RewardedAd::IsCapped(OnLevelEnd));
    EXPECT_FALSE(RewardedAd::IsCapped(OnFreeSpinWithAds));
    EXPECT_FALSE(game.Sees("AdToast")) << "only the button that was tapped answers";
    Tap();
    EXPECT_EQ(adsBegun, 0);
    EXPECT_NE(game.Seen().find("Resets in 59m"), std::string::npos) << game.Seen();
    EXPECT_EQ(Told("ui_action", "w2e_capping").back(), (EventProperties{.kingdom = "w2e_capping",
                                                                        .phylum = "ad_tap",
                                                                        .analyticsClass = "plus_three_cards",
                                                                        .value = 0,
                                                                        .value3 = "blocked"}));

    game.BeAway(3590 / 3600.0);
    game.Pass(2);
    EXPECT_TRUE(game.Sees("0"));
    EXPECT_TRUE(Appears(game, "5", 12));
    EXPECT_EQ(Told("game_action", "w2e_capping").size(), 1);
    Tap();
    EXPECT_EQ(adsBegun, 1);
}

TEST_F(WatchButton, TheAllowanceFollowsTheExperimentAndThePlayer) {
    for (int i = 0; i < 4; ++i) Capping().OnAdWatched(OnExtraCards);
    Player().isAPaidUser = true;
    EXPECT_EQ(Capping().GetRemainingInventory(), 0);
    UsePayload("w2e_capping", R"({"w2e_capping_enabled": false})");
    EXPECT_EQ(Capping().GetRemainingInventory(), -1);
    EXPECT_FALSE(Capping().IsTimerActive());
    badge->RefreshUI();
    EXPECT_FALSE(game.Sees("Allowance"));
    Tap();
    EXPECT_EQ(adsBegun, 1);
}

TEST_F(WatchButton, ACountThatNoWindowWouldGiveBackIsRepairedAtTheStart) {
    const std::string now = std::to_string(Device::UtcNow().ToBinary());
    for (const auto& [stored, left] : {std::pair<ServerDataConfig::W2EAdCappingData, int>{{5, "", false}, 5},
                                       {{5, "yesterday", true}, 5},
                                       {{-2, now, true}, 5},
                                       {{4, now, true}, 1}}) {
        *Player().W2EAdCapping = stored;
        W2ECappingInventory inventory;
        inventory.Initialize();
        EXPECT_EQ(inventory.GetRemainingInventory(), left) << stored.CooldownStartTime;
    }
}

TEST_F(WatchButton, TheAllowanceOfTheNextPlayerIsWatchedAsWell) {
    badge->Object().SetActive(false);  // it would look by itself
    *Player().W2EAdCapping = {5, std::to_string(Device::UtcNow().ToBinary()), true};
    Capping().InitializeWithDependencies();  // as after a sign-in
    game.BeAway(7190 / 3600.0);
    EXPECT_EQ(Player().W2EAdCapping->AdsWatchedCount, 5);
    game.Pass(15);
    EXPECT_EQ(Player().W2EAdCapping->AdsWatchedCount, 0);
}

TEST_F(WatchButton, TheAllowanceRestsWhileTheAccountChanges) {
    Capping().OnAdWatched(OnExtraCards);
    badge->Object().SetActive(false);
    SceneObject::Destroy(*ServerConfig::Instance);  // the next start brings another
    UnbiasedTime::OnTimeUpdate();  // whatever it reports fails the test
}

TEST_F(WatchButton, SpinsUntilAnAdHasLoaded) {
    Service().Expire(AdKind::Rewarded);
    Tap();
    EXPECT_TRUE(game.Sees("Spinner"));
    EXPECT_FALSE(badge->Get<Button>()->IsInteractable());
    game.Pass(0.6);
    EXPECT_FALSE(game.Sees("Spinner") || game.Sees("AdToast"));
    Tap();
    EXPECT_EQ(adsBegun, 1);

    UsePayload("w2e_continuation", R"({"w2e_continuation_enabled": false})");
    Service().Expire(AdKind::Rewarded);
    Tap();
    EXPECT_FALSE(game.Sees("Spinner"));
}

TEST_F(WatchButton, LeavesAfterTwoWaitsInVain) {
    UsePayload("w2e_continuation", R"({"w2e_continuation_wait_time": 2.5})");
    Service().Expire(AdKind::Rewarded);
    LocalAds::Mishap = AdMishap::NoFill;
    Tap();
    EXPECT_TRUE(Appears(game, "No ads available, try again in 2 seconds", 1));
    EXPECT_TRUE(ExperimentHelper::ShouldShowRewardedAdOption());

    LocalAds::Mishap = AdMishap::LoadUnanswered;
    Tap();
    game.Pass(1.8);
    EXPECT_TRUE(game.Sees("Spinner"));
    EXPECT_TRUE(Appears(game, "No ads available currently", 1));
    EXPECT_FALSE(ExperimentHelper::ShouldShowRewardedAdOption());
    game.Pass(1.1);
    EXPECT_FALSE(game.Sees("WatchAdButton"));
}

TEST_F(WatchButton, SaysWhenThereIsNoConnectionAndStopsSpinningWhenItIsHidden) {
    Service().Expire(AdKind::Rewarded);
    NetworkData::SetIsOnline(false);
    Tap();
    EXPECT_TRUE(game.Sees("Check your connection and try again!"));
    EXPECT_TRUE(game.Sees("Spinner"));
    badge->Object().SetActive(false);
    badge->Object().SetActive(true);
    EXPECT_FALSE(game.Sees("Spinner") || game.Sees("AdToast"));
    EXPECT_TRUE(badge->Get<Button>()->IsInteractable());
}
