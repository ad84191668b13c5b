#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/hud/Wallet.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"
#include "game/win/LevelWin.h"
#include "tests/game/board/Table.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace ServerDataConfig;

static void ComeFromAWin() {
    Preferences::SetInt("lastLevelWonIndex", CurrentLevelIndex() - 1);
    RewardController::SetRewardCoins(340);
    RewardController::SetStarWaiting();
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_WIN);
}

static std::string WalletState() { return DashboardUI::Instance->Wallet->WalletAnimator->Current(); }

TEST(LevelReward, TheCountersWaitForTheStarAndTheCoins) {
    AtHome home(7, ComeFromAWin, AtHome::WithPopups);
    const DashboardUI& view = *DashboardUI::Instance;
    ASSERT_TRUE(home.game.Until([] { return !RewardController::IsStarWaiting(); }));
    const int coins = TotalCoins(), stars = TotalStars();
    home.game.Pass(1);
    EXPECT_EQ(view.TotalCoins, coins - 340);
    EXPECT_EQ(view.TotalStars, stars - 1);
    EXPECT_EQ(WalletState(), "Wallet_Half_Empty_Anim");
    EXPECT_TRUE(DashboardAutoOpen::IsCurrent(PopupName::LEVEL_COMPLETE_REWARD));

    home.game.Pass(2);
    EXPECT_EQ(view.TotalCoins, coins);
    EXPECT_EQ(view.TotalStars, stars);
    EXPECT_FALSE(home.game.Sees("LevelWalletStarPopup"));
    EXPECT_FALSE(home.game.Sees("OverlayHUD"));

    std::vector<std::string> heard;
    for (const auto& event : AnalyticsSDK::Reported("level_win"))
        heard.push_back(fmt::format("{} {} {} {} {}", event.Currency, event.Transaction, *event.Properties.order,
                                    *event.Properties.value, *event.Properties.totalValue));
    EXPECT_EQ(heard, (std::vector<std::string>{fmt::format("coins earn 6 340 {}", coins), "clutch spend 6 340 0",
                                               fmt::format("stars earn 6 1 {}", stars)}));
}

TEST(LevelReward, IsReportedAlsoWhenThePlayerDoesntWaitForIt) {
    AtHome home(7);
    const int coins = TotalCoins();
    RewardController::SetRewardCoins(340);
    RewardController::SetStarWaiting();
    RewardController::SkipLevelRewardAnimation();
    const auto heard = AnalyticsSDK::Reported("level_win");
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[0].Properties.value, 340);
    EXPECT_EQ(heard[0].Properties.totalValue, coins + 340);
}

TEST(LevelReward, AHardLevelPoursOutAFullWallet) {
    AtHome home(
        7,
        [] {
            FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty->HardLevels = {6};
            ComeFromAWin();
        },
        AtHome::WithPopups);
    EXPECT_TRUE(home.game.Until([] { return WalletState() == "Wallet_Empty_Anim"; }, 2));
}

TEST(LevelReward, LeavingAtAnyMomentOfTheShowPaysOnce) {
    AtHome home(7);
    for (const double seconds : {0.0, 0.2, 1.0, 1.4}) {
        const int before = TotalCoins();
        ComeFromAWin();
        home.Arrive(seconds == 0 ? AtHome::Quiet : AtHome::WithPopups);
        home.game.Pass(seconds);
        home.Arrive(AtHome::Quiet);
        EXPECT_FALSE(RewardController::IsStarWaiting()) << seconds;
        EXPECT_EQ(TotalCoins(), before + 340) << seconds;
        EXPECT_EQ(DashboardUI::Instance->TotalCoins, before + 340) << seconds;
    }
}

TEST(LevelReward, DoubledShieldsShowHalfFirst) {
    AtHome home(7);
    RewardController::SetRewardCoins(90);
    Preferences::SetInt("Is2xInfinite", 1);
    int landed = 0;
    RewardController::CollectShield([&] { landed++; }, 8);
    home.game.Pass(2);
    const Ref<Text> count = home.game.Find("shieldText")->Get<Text>();
    EXPECT_EQ(count->Content(), "<size=60>x</size>4");
    home.game.Pass(1);
    home.game.Picture("rewards-shields.png");
    ASSERT_TRUE(home.game.Until([&] { return landed > 0; }, 3));
    EXPECT_EQ(count->Content(), "<size=60>x</size>8");
    home.game.Pass(1);
    EXPECT_EQ(landed, 1);
    EXPECT_FALSE(home.game.Sees("LevelWalletStarPopup"));
    EXPECT_EQ(DashboardUI::Instance->TotalCoins, TotalCoins());
}

// Either the level is still to be won and nothing is paid, or it is won and paid.
TEST(LevelReward, IsPaidOnceWheneverTheGameEndsAroundTheWin) {
    constexpr int Level = 12, Coins = 777;
    const auto start = [](Game&) {
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        if (ServerConfig::Instance->LoadLocalData()) ServerConfig::Instance->RestoreData(Data(), false);
    };
    const auto winAndGoHome = [](Game& game) {
        if (CurrentLevelIndex() == Level) {
            const Table table(game, Level);
            Wallet::Instance->SetWalletValue(Coins - LevelWin::Instance->GetTalonCoins() -
                                             int(FirebaseData::GetLevelRewards(Level)));
            LevelWin::Instance->UpdateGameState();
        }
        EXPECT_EQ(CurrentLevelIndex(), Level + 1);
        RewardController::GrantPendingReward();
    };
    ExpectPaidOnce({.Start = start,
                    .Prepare = [](Game&) { Table::Begin(Level); },
                    .Take = winAndGoHome,
                    .Pays = {{"coins", Coins}},
                    .Scene = Table::Persistent});
}

TEST(LevelReward, TheWalletOfALostLevelIsPaidBeforeItPours) {
    Table table(12);
    const int before = TotalCoins();
    Wallet::Instance->SetWalletValue(75);
    bool isEmpty = false;
    RewardController::ShowWalletRewards([&] { isEmpty = true; });
    EXPECT_EQ(TotalCoins(), before + 75);
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 75);
    ASSERT_TRUE(table.game.Until([&] { return isEmpty; }, 4));
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 0);
    const auto heard = AnalyticsSDK::Reported("level_lose");
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_EQ(heard[0].Properties.totalValue, before + 75);
    EXPECT_EQ(heard[1].Currency, "clutch");
}
