#include "game/board/BoardManager.h"

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "tests/game/board/Table.h"

TEST(BoardManager, ALevelIsPlayedToAnEmptyTable) {
    Table table(1);
    table.game.Picture("table_1.png");
    EXPECT_TRUE(table.PlayToTheEnd()) << table.Board().GetMapCardCount() << " left";
    table.game.Picture("table_2.png");
    for (const std::string& problem : Problems::All()) ADD_FAILURE() << problem;
}

TEST(BoardManager, Many) {
    int won = 0;
    for (int level = 1; level <= 60; level++) {
        Table table(level);
        table.game.Picture("level_" + std::to_string(level) + ".png");
        const bool isWon = table.PlayToTheEnd();
        won += isWon;
        printf("LEVEL %d %s left %d talon %d\n", level, isWon ? "won" : "lost", table.Board().GetMapCardCount(), table.Board().Deck_Cards.Count());
    }
    for (const std::string& problem : Problems::All()) ADD_FAILURE() << problem;
}
