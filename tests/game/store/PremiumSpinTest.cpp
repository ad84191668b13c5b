#include "game/experiments/StorePack.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/record/SpinData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/dashboard/AtHome.h"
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
