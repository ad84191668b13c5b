#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/dashboard/DashboardUI.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/rewards/Payment.h"
#include "game/screens/InputController.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;

namespace {

struct StoreRewards : testing::Test {
    AtHome home{45};
    Game& game = home.game;
    DashboardUI& view = *DashboardUI::Instance;
    StorePack pack =
        std::ranges::max(ExperimentHelper::GetGameStorePacks(), {}, [](const StorePack& one) { return one.items.size(); });

    void SetUp() override { SetUpStore(game); }
    void BuyUntilItFlies() {
        Ask(game, pack.id);
        TapWhenReady(game, "Pay");
        TapWhenReady(game, "StoreSuccessContinueButton");
        ASSERT_TRUE(game.Until([] { return Player().PendingPurchasePack.empty(); }));
    }
};

}

TEST_F(StoreRewards, APackIsPaidThenFliesItemByItem) {
    StoreUI::Instance->ShowStore(true);
    game.Pass(1);
    game.Picture("rewards-store-1-counter.png");
    const int before = Player().TotolCoins;
    BuyUntilItFlies();
    game.Pass(0.8);
    game.Picture("rewards-store-2-pack.png");
    EXPECT_GT(Player().TotolCoins, before);
    EXPECT_EQ(view.TotalCoins, before);
    EXPECT_EQ(game.Find("StoreRewardsView")->ChildCount(), pack.items.Count());

    game.Pass(1.1);
    game.Picture("rewards-store-3-flying.png");
    EXPECT_FALSE(InputController::CanInput);
    EXPECT_TRUE(StoreConfig::Instance->CurrentPurchasingProduct);
    ASSERT_TRUE(game.Until([] { return !StoreConfig::Instance->CurrentPurchasingProduct; }, 1));
    EXPECT_TRUE(InputController::CanInput);
    game.Pass(1.3);
    EXPECT_EQ(view.TotalCoins, Player().TotolCoins);
    EXPECT_FALSE(game.Sees("StoreRewardsView"));
}

TEST_F(StoreRewards, APackFromTheAlbumDoesntFlyAndLeavesNoCells) {
    StoreConfig::Instance->isFromStampCollection = true;
    BuyUntilItFlies();
    game.Pass(0.1);
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 0);
    EXPECT_TRUE(InputController::CanInput);
    EXPECT_FALSE(StoreConfig::Instance->isFromStampCollection);

    BuyUntilItFlies();
    game.Pass(0.1);
    EXPECT_EQ(game.Find("StoreRewardsView")->ChildCount(), pack.items.Count());
}

TEST_F(StoreRewards, TheCounterIsRaisedAndLoweredOnce) {
    const int order = view.CoinCanvas->Order();
    for (int i = 0; i < 2; i++) view.OnCoinInStore(0);
    EXPECT_EQ(view.CoinCanvas->Order(), order + 26);
    for (int i = 0; i < 2; i++) view.CloseCoinInStore(0);
    EXPECT_EQ(view.CoinCanvas->Order(), order);
    EXPECT_TRUE(view.CoinButton->IsInteractable());
}
