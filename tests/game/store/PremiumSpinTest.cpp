#include "game/developer/Words.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/rewards/PaidOnce.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;
using Constants::Store::Products::PremiumSpinWheelID;

TEST(PremiumSpin, ThatWasPaidWhileNobodyWaitedTurnsOnTheNextVisit) {
    AtHome home(12);
    SetUpStore(home.game);
    Purchases::Service().Pending({"paid", {{.Id = PremiumSpinWheelID}}});
    ASSERT_EQ(Player().PendingPurchasePack.Count(), 1);

    home.Arrive();
    ASSERT_TRUE(home.game.Until([] { return SpinWheelConfig::Instance->IsSpinning; }, 15)) << home.game.Seen();
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
    EXPECT_FALSE(StoreConfig::Instance->CurrentPurchasingProduct || ProcessConfig::Instance->IsPurchasing);
    home.Rest();
    EXPECT_FALSE(ServerDataConfig::Data()->SpinData->IsSpinPurchaseButNotAdded);
    const auto isOfTheSpin = [](const auto& event) { return event.Properties.kingdom == "premium_spin"; };
    EXPECT_EQ(std::ranges::count_if(AnalyticsSDK::Reported("reward_granted"), isOfTheSpin), 1);
}

TEST(PremiumSpin, LeavesThePrizeThatIsStillOwed) {
    AtHome home(12);
    SetUpStore(home.game);
    const int undos = ServerDataConfig::UndoData()->Counts;
    RewardController::SaveSpinSlots(FirebaseData::SpecialPowers::Undo, 50);
    Purchases::Service().Pending({"paid", {{.Id = PremiumSpinWheelID}}});
    for (int visit = 0; visit < 2; ++visit) {
        home.Arrive();
        home.Rest();
    }
    EXPECT_GE(ServerDataConfig::UndoData()->Counts, undos + 50);
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
}

TEST(LongPaidOnce, APremiumSpin) {
    const auto start = [](Game& game) {
        const auto isHome = [] {
            for (FirebaseData::SpinSlots& slot : FirebaseData::GetSpinSlots(SpinIndex::Premium))
                slot.ID = "undo", slot.MinQty = -1, slot.MaxQty = 3;
            return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating;
        };
        EXPECT_TRUE(game.Until(StoreConfig::IsInitialized, 30));
        if (Player().CurrentLevelIndex < 12) {
            const Running becoming = Start(Words::BecomePlayer(12));
            EXPECT_TRUE(game.Until([&] { return !becoming; }, 30));
            game.Pass(0.1);
            ProcessConfig::Instance->LoadScene("Dashboard", false);
        }
        EXPECT_TRUE(game.Until(isHome, 30)) << game.Seen();
    };
    const auto rest = [](Game& game) {
        const Running walk = Start(Words::Home());
        EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
    };
    const auto take = [&](Game& game) {
        rest(game);
        if (!Player().isAPaidUser) {
            StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = PremiumSpinWheelID}));
            TapWhenReady(game, "Pay");
            game.Pass(8);
            rest(game);
        }
        EXPECT_TRUE(Player().PendingPurchasePack.empty());
        EXPECT_TRUE(Purchases::Service().PendingOrders().empty());
    };
    ExpectPaidOnce({.Start = start, .Prepare = rest, .Take = take, .Pays = {{"undo", 3}}});
}
