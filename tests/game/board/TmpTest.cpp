#include <gtest/gtest.h>
#include "engine/content/Templates.h"
#include "game/match/AIManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/board/Table.h"
TEST(Tmp, Deal) {
    Game game("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = 12;
    Templates::MakeScene("Scenes/ZovOrazi");
    game.Pass(0.5);
    for (int i = 0; i < 40; i++) { game.Pass(0.1); game.Picture("d_" + std::to_string(i) + ".png"); }
}
TEST(Tmp, Play) {
    Table table(12);
    for (int i = 0; i < 15; i++) {
        if (i == 0) { auto h = AIManager::Instance->Get_Hint_Card(table.Waste(), true); if (h.empty()) table.Draw(); else table.Tap(*h.front()); }
        table.game.Picture("p_" + std::to_string(i) + ".png"); table.game.Pass(0.05);
    }
    table.Draw();
    for (int i = 0; i < 10; i++) { table.game.Picture("q_" + std::to_string(i) + ".png"); table.game.Pass(0.05); }
}
