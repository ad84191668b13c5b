#include <algorithm>
#include <map>

#include "engine/content/Templates.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/chest/AreaRewardBox.h"
#include "game/specials/chest/StreakChest.h"
#include "game/specials/undo/UndoManager.h"
#include "tests/game/specials/boosters/Boosted.h"

namespace {

void WinChest(Table& table) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    SceneObject::Destroy(meter.Current_Reward);
    meter.Current_Reward = Templates::Make(meter.ChestBox.Get(), meter.Rewards_Parent);
    for (int slot = 0; slot < 5; slot++) {
        table.Tap(*table.At(slot));
        table.game.Pass(0.5);
    }
}

}

TEST(StreakChest, PaysItsCoinsAndItsWildCardAndGivesTheBoardBack) {
    Table table(SideBySide({8, 9, 10, 11, 12, 4}, {1, 1, 7}, R"("DependedOn": [{"index":5,"depend":[4]}])"));
    Game& game = table.game;
    const int coins = ServerDataConfig::TotalCoins();
    WinChest(table);
    game.Pass(1);
    game.Tap("TapToOpenBtn"), game.Pass(1.3);
    game.Picture("chest-open.png");
    game.Tap("TapToContinueBtn");
    ASSERT_TRUE(game.Until([&] { return table.IsReady(); }));

    EXPECT_TRUE(List<int>({150, 200, 250}).Contains(ServerDataConfig::TotalCoins() - coins));
    EXPECT_EQ(std::ranges::count_if(table.Board().Deck_Cards, [](const Ref<Card>& card) { return card->Is_WildCard; }), 1);
    EXPECT_FALSE(UndoManager::Instance->CanPop());
    EXPECT_FALSE(table.At(5)->Is_Folded);
    table.Draw();
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 2);
}

TEST(StreakChest, WonWithTheLastCardPaysWithoutHoldingUpTheWin) {
    Table table(SideBySide({8, 9, 10, 11, 12}, {1, 7}));
    const int coins = ServerDataConfig::TotalCoins();
    WinChest(table);
    EXPECT_GE(ServerDataConfig::TotalCoins(), coins + 150);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Win"); }, 20));
}

TEST(StreakChest, MostlyHoldsTheSmallestAmount) {
    std::map<int, int> drawn;
    for (int i = 0; i < 5000; i++) drawn[StreakChest::DrawCoins()]++;
    EXPECT_EQ(drawn.size(), 3);
    EXPECT_NEAR(drawn[150], 3000, 200);
    EXPECT_NEAR(drawn[200], 1000, 200);
}

TEST(AreaRewardBox, OpensAndClosesByTaps) {
    using FirebaseData::SpecialPowers;
    Table table(SideBySide({4}, {1, 7}));
    Game& game = table.game;
    AreaRewardBox::PurchaseComplete(
        false, {{SpecialPowers::Coins, false, 500}, {SpecialPowers::Undo, false, 2}, {SpecialPowers::WindMill, false, 1}});
    game.Pass(1);
    game.Tap("TapOpenButton"), game.Pass(1.5);
    EXPECT_TRUE(game.Sees("500"));
    game.Picture("chest-area-box.png");
    game.Tap("TapOpenButton");
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::IsBusy(); }, 3));
    EXPECT_FALSE(game.Sees("TreasureBox") || game.Sees("RadialLayout"));
}
