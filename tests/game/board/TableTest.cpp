#include "game/board/BoardManager.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/scene/Stage.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "tests/Game.h"

TEST(Table, Smoke) {
    Game game("Startup/Persistent");
    Templates::Make("Scenes/ZovOrazi");
    game.Pass(10);
    game.Picture("table.png");
    for (const std::string& problem : Problems::All()) ADD_FAILURE() << problem;
}
