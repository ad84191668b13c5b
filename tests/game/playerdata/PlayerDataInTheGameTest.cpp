#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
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
