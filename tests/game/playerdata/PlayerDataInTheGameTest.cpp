#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/BackgroundConfig.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"

TEST(PlayerDataInTheGame, StaysWhenTheFirstSceneOpensAgain) {
    Game game;
    ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive));
    auto all = [] {
        return std::vector<const void*>{ServerConfig::Instance.Get(), FirebaseConfig::Instance.Get(), GameClock::Instance.Get(),
                                        TimeManager::Instance.Get(), BackgroundConfig::Instance.Get()};
    };
    const auto before = all();
    EXPECT_EQ(std::ranges::count(before, nullptr), 0);
    const auto record = ServerConfig::Instance->ServerData;
    Templates::MakeScene("Scenes/SplashScreen");
    game.Pass(0.1);
    EXPECT_EQ(all(), before);
    EXPECT_EQ(ServerConfig::Instance->ServerData, record);
}

TEST(PlayerDataInTheGame, TheLastWonLevelOutlivesARestart) {
    using namespace ServerDataConfig;
    Game::Live([](Game& game) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("ZovOrazi"); }, 30));
        Data()->ConstantData->CurrentLevelIndex = 31;
        Data()->CurrentData->AttemptNumber = 3;
        Data()->CurrentData->LevelRetriesCount = 2;
        SetLastLevelWonDetails();
    });
    Game::Live([](Game& game) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("ZovOrazi"); }, 30));
        EXPECT_EQ(LastLevelWonIndex(), 31);
        EXPECT_EQ(LastLevelWonAttemptsCount(), 3);
        EXPECT_EQ(LastLevelRetryCount(), 2);
    });
}
