#include "game/attempt/LostLevel.h"

#include "engine/input/Input.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Blockers.h"

// In the economy with a fee for each level
TEST(LostLevel, AnImpatientPlayerPaysOnceForTheNextTry) {
    Table table(SideBySide({4, 10}, {1, 7}), [] { UseNoBuyIn(false); });
    Game& game = table.game;
    LostLevel::Instance->OnGameOver();
    ASSERT_TRUE(game.Until([&] { return game.Sees("LevelFailPlayButton") && !ProcessConfig::IsBusy(); })) << game.Seen();
    game.Pass(1);
    const int coins = ServerDataConfig::TotalCoins(), fee = FirebaseData::GetLevelCostData(12).LevelCost;
    ASSERT_GT(fee, 0);
    const Vector2 button(game.Find("LevelFailPlayButton")->WorldPosition());
    const Ref<BoardManager> lost = BoardManager::Instance;
    EXPECT_TRUE(game.Until([&] {
        Input::Tap(button);
        return !lost;
    }));
    EXPECT_EQ(ServerDataConfig::TotalCoins(), coins - fee);
}
