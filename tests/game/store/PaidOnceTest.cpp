#include "game/developer/Words.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/rewards/PaidOnce.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;

namespace {

// Through the real start of the game, where the service delivers what is paid and not confirmed
void Begin(Game& game) {
    EXPECT_TRUE(game.Until(StoreConfig::IsInitialized, 30));
    const Running becoming = Player().CurrentLevelIndex < 5 ? Start(Words::BecomePlayer(5)) : Running();
    EXPECT_TRUE(game.Until([&] { return !becoming; }, 30));
    game.Pass(0.1);
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    EXPECT_TRUE(game.Until([] { return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; }));
}

void BuyUnlessPaid(Game& game, const char* id) {
    if (!Player().isAPaidUser) {
        Ask(game, id);
        TapWhenReady(game, "Pay");
    }
    if (Player().PendingPurchasePack.empty()) return;
    TapWhenReady(game, "StoreSuccessContinueButton");
    game.Pass(5);
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
    EXPECT_TRUE(Purchases::Service().PendingOrders().empty());
    EXPECT_EQ(ServerDataConfig::Data()->InAppPurchaseData->TotalIapPackCount, 1);
}

}

TEST(StorePaidOnce, APackWhereverTheGameEnds) {
    ExpectPaidOnce({.Start = Begin,
                    .Take = [](Game& game) { BuyUnlessPaid(game, "dozarodev_starter_pack"); },
                    .Pays = {{"coins", 4000}, {"wild", 2}, {"five_cards", 2}}});
}

TEST(StorePaidOnce, TheFailOfferWithItsFiveCards) {
    ExpectPaidOnce({.Start = Begin,
                    .Take = [](Game& game) { BuyUnlessPaid(game, "dozarodev_fail_offer_1"); },
                    .Pays = {{"coins", 5000}, {"undo", 3}, {"five_cards", 1}}});
}
