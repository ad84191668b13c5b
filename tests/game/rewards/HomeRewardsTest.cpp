#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/rewards/CreditCoin.h"
#include "game/dashboard/rewards/CreditController.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/playerdata/remoteconfig/CrateUnlockReward.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/WalletMysteryRewardData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"
#include "game/rewards/Shows.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"

using namespace ServerDataConfig;
using FirebaseData::SpecialPowers;

static int Balance(const std::string& name) { return RewardKind::Of(name).Balance(); }
static int ShownCoins() { return DashboardUI::Instance->TotalCoins; }
static bool Comes(Game& game, const char* what, double seconds = 5) {
    return game.Until([&] { return game.Sees(what); }, seconds);
}
static bool IsFree() { return InputController::CanInput && !ProcessConfig::Instance->InProcess(false); }

// One that nothing else opens before
static void OpenOnly(PopupName popup) { DashboardAutoOpen::Instance->ForceNondelayableEventOpen(popup); }

static bool IsDue(PopupName popup) {
    const auto all = PopupCatalogue.Build([](PopupName) { return 0; });
    return std::ranges::find(all, popup, &AutoOpenPopupEvent::popupName)->rule();
}

// ---- Credits ----

TEST(Credits, TheCheckpointPaysWhenItOpensAndOnlyOnce) {
    AtHome home(10, [] { Data()->CurrentData->CheckPointClearIndex = 0; });
    Game& game = home.game;
    const int before = TotalCoins();
    ASSERT_TRUE(IsDue(PopupName::LEVEL_10_CHECKPOINT));
    OpenOnly(PopupName::LEVEL_10_CHECKPOINT);
    game.Pass(2);
    EXPECT_TRUE(game.Sees("CONGRATULATIONS!"));
    EXPECT_EQ(TotalCoins(), before + 1000);
    EXPECT_EQ(ShownCoins(), before);
    EXPECT_EQ(Preferences::GetInt("IsCheckPointBonusCollected10"), 1);
    EXPECT_FALSE(IsDue(PopupName::LEVEL_10_CHECKPOINT));

    game.Back();
    game.Tap("Credits/ClaimBtn");
    EXPECT_FALSE(InputController::CanInput);
    ASSERT_TRUE(game.Until(IsFree, 5));
    EXPECT_EQ(ShownCoins(), before + 1000);
    EXPECT_FALSE(game.Sees("Credits"));
}

TEST(Credits, TheFirstOnesAreDueAtLevelFourUntilTheyArePaid) {
    AtHome home(4, [] { Preferences::SetInt("IsCreditTutorialCompleted", 0), Player().IsCreditActivated = false; });
    EXPECT_FALSE(IsDue(PopupName::INITIAL_CREDIT_FTUE));
    RewardController::CollectStar(nullptr);
    home.game.Pass(3);
    ASSERT_TRUE(IsDue(PopupName::INITIAL_CREDIT_FTUE));

    const int before = TotalCoins();
    OpenOnly(PopupName::INITIAL_CREDIT_FTUE);
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("Coins are your credits:\nthey get you power-ups!"));
    home.game.Picture("rewards-first-credits.png");
    EXPECT_EQ(TotalCoins(), before + 500);
    EXPECT_FALSE(Player().IsCreditActivated);
    home.game.Tap("Credits/ClaimBtn");
    EXPECT_FALSE(IsDue(PopupName::INITIAL_CREDIT_FTUE));
    home.Rest();
    EXPECT_EQ(ShownCoins(), before + 500);
}

TEST(Credits, TheMysteryGiftIsForANearlyEmptyWalletWhereLevelsCostAFee) {
    AtHome home(12);
    const int threshold = FirebaseData::GetWalletMysteryRewardData()->WalletThreshold;
    Player().TotolCoins = threshold - 20;
    EXPECT_FALSE(IsDue(PopupName::WALLET_MYSTERY_REWARD));
    UseNoBuyIn(false);
    for (const auto& [pending, isDue] : {std::pair{20, true}, {21, false}, {0, true}}) {
        RewardController::SetRewardCoins(pending);
        EXPECT_EQ(IsDue(PopupName::WALLET_MYSTERY_REWARD), isDue) << pending;
    }
    OpenOnly(PopupName::WALLET_MYSTERY_REWARD);
    ASSERT_TRUE(Comes(home.game, "Mystery Gift!"));
    home.game.Pass(1);
    home.game.Picture("rewards-mystery-gift.png");
    EXPECT_GT(TotalCoins(), threshold);
    EXPECT_EQ(AnalyticsSDK::Reported("ui_viewed").back().Properties.value3, std::to_string(threshold - 20));
    EXPECT_EQ(AnalyticsSDK::Reported("reward_granted").back().Properties.totalValue, TotalCoins());
}

TEST(Credits, ALooseCoinEndsOnItsTarget) {
    AtHome home(7);
    const Ref<SceneObject> coin = SceneObject::Create("Coin"), target = RewardTargets::OfScene().CoinsTargets;
    coin->Add<Image>();
    bool hasLanded = false;
    coin->Add<CreditCoin>()->AnimateCoin(0.2f, target, [&] { hasLanded = true; });
    home.game.Pass(1.5);
    EXPECT_TRUE(hasLanded);
    EXPECT_FALSE(coin->IsActive());
    EXPECT_NEAR(coin->WorldPosition().x, target->WorldPosition().x, 1);
    EXPECT_NEAR(coin->WorldPosition().y, target->WorldPosition().y, 1);
}

// Neither is on the screen stack.
TEST(RewardShows, TheQueueWaitsForAPlayerWhoTakesTheirTime) {
    AtHome home(10, [] { Data()->CurrentData->CheckPointClearIndex = 0; });
    OpenOnly(PopupName::LEVEL_10_CHECKPOINT);
    OpenOnly(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    home.game.Pass(33);
    EXPECT_TRUE(DashboardAutoOpen::IsCurrent(PopupName::LEVEL_10_CHECKPOINT));

    home.game.Tap("Credits/ClaimBtn");
    const Running chest = ShowChest(Pay({{"undo", 1}}), {.OpensByItself = true});
    home.game.Pass(6);
    EXPECT_TRUE(DashboardAutoOpen::IsCurrent(PopupName::LEVEL_10_CHECKPOINT)) << "its turn is over, but the chest is open";
    EXPECT_TRUE(ProcessConfig::IsBusy());
    home.game.Tap("TapOpenButton");
    EXPECT_TRUE(Comes(home.game, "LevelStart"));
}

// ---- The basket ----

static void EarnBasket() {
    Player().LevelEndProgressData = MakeShared<LevelEndProgressData>();
    Player().LevelEndProgressData->LevelPlayData = MakeShared<UserLevelPlayData>();
    Player().LevelEndProgressData->LevelPlayData->HasUserAchievedBalloonBasketReward = true;
}

TEST(BasketRewards, ATapAtAnyTimePaysThemOnceAndLetsTheQueueGoOn) {
    AtHome home(72);
    const auto basket = RewardHelper::GetPrizeBasketRewardsForCurrentLevel(71);
    for (const double wait : {0.05, 1.2, 3.0}) {
        const int before = Balance(basket.Reward[0]);
        const size_t heard = AnalyticsSDK::Reported("reward_granted").size();
        EarnBasket();
        OpenOnly(PopupName::BALLOON_BASKET_REWARDS);
        ASSERT_TRUE(Comes(home.game, "BalloonBasketRewardsObject"));
        home.game.Pass(wait);
        home.game.Back();
        EXPECT_EQ(Balance(basket.Reward[0]), before);
        home.game.Tap("TapOpenButton");
        EXPECT_EQ(Balance(basket.Reward[0]), before + basket.Quantity[0]);
        EXPECT_FALSE(IsDue(PopupName::BALLOON_BASKET_REWARDS));
        EXPECT_EQ(AnalyticsSDK::Reported("reward_granted").size(), heard + basket.Reward.size());

        ASSERT_TRUE(home.game.Until(IsFree, 4)) << wait;
        home.game.Pass(1);
        EXPECT_TRUE(StackExtension::IsNullable());
        EXPECT_FALSE(DashboardAutoOpen::IsCurrent(PopupName::BALLOON_BASKET_REWARDS));
        EXPECT_EQ(ShownCoins(), TotalCoins());
    }
}

TEST(BasketRewards, AreNotLostWhenThePlayerLeavesWithoutATap) {
    AtHome home(72, EarnBasket, AtHome::WithPopups);
    const auto basket = RewardHelper::GetPrizeBasketRewardsForCurrentLevel(71);
    const int before = Balance(basket.Reward[0]);
    ASSERT_TRUE(Comes(home.game, "BalloonBasketRewardsObject"));
    home.Arrive();
    EXPECT_EQ(Balance(basket.Reward[0]), before + basket.Quantity[0]);
    EXPECT_FALSE(Comes(home.game, "BalloonBasketRewardsObject", 2));
}

// ---- Treasure boxes ----

static void Collect(Game& game, Running show) {
    ASSERT_TRUE(game.Until([&] { return game.Sees("TapOpenButton"); }, 3));
    game.Tap("TapOpenButton");
    ASSERT_TRUE(game.Until([&] { return !show && IsFree(); }, 6));
}

TEST(TreasureBox, AnAreaPaysEveryNameOnce) {
    AtHome home(45);
    const FirebaseData::AreaRewardData area{.NestedRewards = {"coins", "windmill", "infinite_dice", "infinite_life"},
                                            .NestedRewardsQuantity = {600, 2, 900, 1800}};
    const int coins = TotalCoins(), windmills = Balance("windmill");
    const Running show = RewardController::PlayAreaComplete(true, area);
    EXPECT_TRUE(GetAreaData()->IsAreaCompleteRewardsCollected);
    EXPECT_FALSE(RewardController::PlayAreaComplete(true, area));
    home.game.Pass(2);
    EXPECT_TRUE(RewardController::IsAreaCompleteAnimation);
    EXPECT_FALSE(home.game.Sees("InfiniteBoosterTimerUI"));
    home.game.Picture("rewards-chest-1-open.png");

    home.game.Tap("TapOpenButton");
    home.game.Pass(0.8);
    home.game.Picture("rewards-chest-2-coins.png");
    home.game.Pass(1.2);
    home.game.Picture("rewards-chest-3-boosters.png");
    ASSERT_TRUE(home.game.Until([&] { return !show; }, 3));
    home.game.Pass(0.2);
    home.game.Picture("rewards-chest-4-landed.png");
    EXPECT_TRUE(home.game.Sees("InfiniteBoosterTimerUI"));
    EXPECT_FALSE(RewardController::IsAreaCompleteAnimation);
    EXPECT_EQ(TotalCoins(), coins + 600);

    const auto heard = AnalyticsSDK::Reported("reward_granted");
    ASSERT_EQ(heard.size(), 4u);
    EXPECT_EQ(heard[0].Currency, "coins");
    EXPECT_EQ(heard[0].Properties.totalValue, coins + 600);
    EXPECT_EQ(heard[1].Properties.totalValue, windmills + 2);
}

TEST(TreasureBox, OtherBoxesLeaveTheAreaUnpaidAndCallWhoWaitsOnce) {
    AtHome home(22);
    const List<FirebaseData::AreaRewards> coins{{SpecialPowers::Coins, false, 200}};
    auto& purchases = *Data()->InAppPurchaseData;
    purchases.SaveRewards = coins;
    purchases.IsRewardDisplayedButNotAdded = true;
    const int before = TotalCoins();
    int closed = 0;
    RewardController::SavedEvents.Add([&] { closed++; });

    Collect(home.game, RewardController::OnLevelLoseAdWatchReward(true, coins));
    EXPECT_TRUE(purchases.SaveRewards.empty());
    EXPECT_FALSE(purchases.IsRewardDisplayedButNotAdded);
    ASSERT_EQ(AnalyticsSDK::Reported("ad_reward_granted").size(), 1u);
    EXPECT_EQ(AnalyticsSDK::Reported("ad_reward_granted")[0].Properties.totalValue, before);

    const Running crate = RewardController::ShowCrateRewards({{"coin2", 50}, {"wild", 1}}, nullptr);
    home.game.Pass(2);
    RewardController::TapToContinue();
    ASSERT_TRUE(home.game.Until([&] { return !crate && IsFree(); }, 6));
    EXPECT_EQ(AnalyticsSDK::Reported("reward_granted").back().Properties.kingdom, "crate_unlock");
    EXPECT_EQ(ShownCoins(), before + 250);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(GetAreaData()->IsAreaCompleteRewardsCollected);
}

TEST(Credits, AreReportedAsEarned) {
    AtHome home(10);
    const int before = TotalCoins();
    CreditController::Instance->OnCheckPointPass(500);
    const auto heard = AnalyticsSDK::Reported("reward_granted");
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].Properties.kingdom, "level_checkpoint");
    EXPECT_EQ(heard[0].Properties.totalValue, before + 500);
}

// ---- Other shows ----

TEST(RewardShows, SeveralRewardsFlyFromOneScreen) {
    AtHome home(45);
    const Running show = ShowRewards(Pay({{"coin3", 12500},
                                          {"wild", 2},
                                          {"undo", 3},
                                          {"five_cards", 1},
                                          {"infinite_life", 7200},
                                          {"x2", 1800},
                                          {"slicer", 1}}),
                                     "Well done!", "These rewards were waiting for you.");
    home.game.Pass(2);
    home.game.Picture("rewards-several.png");
    Collect(home.game, show);
    for (const char* name : {"coins", "wild", "infinite_life", "slicer"}) EXPECT_EQ(Payment::OnItsWay(name), 0) << name;
}

TEST(RewardShows, AFlightOutlivesItsCellButNotItsScene) {
    AtHome home(45);
    const auto fly = [](const Reward& reward) {
        const Ref<RewardCell> cell = RewardCell::Make(reward, nullptr);
        const Running flight = AnimateRewardToHUD(Pay({reward}), cell, reward.Name);
        SceneObject::Destroy(cell->Object());
        return flight;
    };
    const Running undo = fly({"undo", 2});
    home.game.Pass(0.7);
    EXPECT_EQ(Payment::OnItsWay("undo"), 2);
    home.game.Pass(0.3);
    EXPECT_FALSE(undo);
    EXPECT_EQ(Payment::OnItsWay("undo"), 0);

    Problems::Expect("c1-wild");
    EXPECT_FALSE(AnimateRewardToHUD(Pay({{"wild", 1}}), SceneObject::Create("Empty"), "wild"));
    EXPECT_EQ(Payment::OnItsWay("wild"), 0);

    fly({"coins", 400});
    ShowChest(Pay({{"coins", 30}}));
    home.game.Pass(0.4);
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 0);
    EXPECT_EQ(ShownCoins(), TotalCoins());
    EXPECT_TRUE(home.game.Until(IsFree, 1));
}

TEST(RewardShows, EndlessLivesFlyToTheHeartAndShowOnlyThen) {
    AtHome home(45);
    const Ref<SceneObject> heart = RewardTargets::OfScene().LivesHUDIcon;
    const Running flight =
        AnimateRewardToHUD(Pay({{"infinite_life", 1800}}), RewardCell::Make({"infinite_life", 1800}, nullptr), "infinite_life");
    const Ref<SceneObject> picture = RewardController::OfScene()->Object().Child(0);
    Vector2 last;
    ASSERT_TRUE(home.game.Until([&] {
        if (!flight) return true;
        last = Vector2(picture->WorldPosition() - heart->WorldPosition());
        EXPECT_FALSE(home.game.Sees("LivesHUDInfiniteIconObject"));
        return false;
    }));
    EXPECT_LT(std::hypot(last.x, last.y), 100);
    EXPECT_TRUE(home.game.Sees("LivesHUDInfiniteIconObject"));
    EXPECT_TRUE(home.game.Sees("LivesHUDIconEffect"));
}

TEST(RewardShows, TheHarvestIsPaidWithItsMark) {
    AtHome home(30);
    const int before = TotalCoins();
    bool isMarked = false;
    const Running show = RewardController::HarvestRewardCollect([&] { isMarked = true; });
    EXPECT_TRUE(isMarked);
    EXPECT_EQ(TotalCoins(), before + FirebaseData::CoinHarvestData::HarvestCoins());
    EXPECT_FALSE(IsFree());
    ASSERT_TRUE(home.game.Until([&] { return !show && IsFree(); }, 3));
}
