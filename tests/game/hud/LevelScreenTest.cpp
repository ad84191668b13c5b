#include <gtest/gtest.h>

#include "engine/data/Random.h"
#include "engine/input/Input.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "tests/Payloads.h"
#include "tests/game/board/Table.h"
#include "tests/game/hud/Finger.h"
#include "tests/game/meta/UseLives.h"

namespace {

void TapAnywhere() { Input::Tap({Random::Between(-960, 960), Random::Between(-540, 540)}); }

// A calm player after the storm: takes the way on that the screen offers, until a level can be played.
bool ComeToRest(Table& table) {
    for (int seconds = 0; seconds < 60; seconds++) {
        bool isOffered = false;
        for (const char* way :
             {"Cancel", "OkayBtn", "TapToSkip", "NextBtn", "StayBtn", "pauseKeepPlayingBtn", "LevelFailPlayButton"})
            if ((isOffered = TapIfReached(table, way))) break;
        // A level that was given up a moment ago looks ready until its scene has gone.
        if (!isOffered && table.IsReady() && StackExtension::IsNullable() && !ProcessConfig::Instance->InProcess(false))
            return true;
        if (!isOffered && seconds % 10 == 9) table.game.Back();  // out of the store
        table.game.Pass(1);
    }
    return false;
}

}

// Nothing that a child does to the screen opens a thing twice, breaks it or locks it: the level can still be won.
TEST(LevelScreen, SurvivesThousandsOfWildTaps) {
    constexpr int Level = 12;
    UseNoBuyIn(true);  // as for every player
    Table table(Level);
    UseLives(false);  // a child would have lost them all
    Random::Seed(7);
    for (int round = 0; round < 6; round++) {
        for (int taps = 0; taps < 1500; taps++) {
            Random::Chance(0.03) ? table.game.Back() : TapAnywhere();
            table.game.Pass(Random::Chance(0.01) ? 3 : Random::Between(0.02f, 0.2f));
        }
        ASSERT_TRUE(ComeToRest(table)) << table.game.Seen();

        const int level = ServerDataConfig::CurrentLevelIndex();
        for (int attempts = 0; attempts < 20 && !table.PlayToTheEnd(); attempts++) {
            ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }, 20)) << table.game.Seen();
            table.game.Pass(1);
            // A win streak at stake asks twice.
            while (table.game.Sees("WantToContinueCanvas")) {
                table.game.Tap("CloseBtn");
                table.game.Pass(0.5);
            }
            ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("LevelFailPlayButton"); }, 20)) << table.game.Seen();
            ASSERT_TRUE(ComeToRest(table)) << table.game.Seen();
        }
        ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("NextBtn"); }, 40)) << table.game.Seen();
        EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), level + 1);
        ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = Level;
        ASSERT_TRUE(ComeToRest(table)) << table.game.Seen();
    }
}

// A talon without help: the player gives up by the end-game button, and tries the same level again.
TEST(LevelScreen, ALostLevelIsTriedAgain) {
    Table table(R"json("NumOfCards": 2, "CardPosition": ["(-80,0)", "(80,0)"], "CardRotation": [0, 0], "MapSequence": [0, 1],
        "NumberOfDeckCards": 2, "TalonSequence": [5, 18])json");
    UseNoBuyIn(false);
    UseLives(false);
    ServerConfig::Instance->ServerData->ConstantData->IsExtraCardsActivated = true;
    const int coins = ServerDataConfig::TotalCoins();
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("End_Game_Btn"); }, 10)) << table.game.Seen();
    table.game.Pass(1);
    table.game.Picture("lost-1-stuck.png");
    table.game.Tap("End_Game_Btn");
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("LevelFailPlayButton"); }, 10)) << table.game.Seen();
    table.game.Pass(3);
    table.game.Picture("lost-2-failed.png");
    table.game.Back();
    table.game.Pass(1);
    ASSERT_TRUE(table.game.Sees("LevelFailPlayButton")) << "the back key would leave an empty table behind";
    ServerDataConfig::Data()->ConstantData->LevelWinStreak = 3;
    table.game.Tap("LevelFailPlayButton");
    table.game.Pass(2);
    ASSERT_TRUE(ComeToRest(table)) << table.game.Seen();
    table.game.Picture("lost-3-again.png");
    EXPECT_EQ(ServerDataConfig::Data()->ConstantData->LevelWinStreak, 0);
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 12);
    EXPECT_LT(ServerDataConfig::TotalCoins(), coins);  // the entry fee
}

// Nothing fits and the talon is empty: a bonus level has a way out as well.
TEST(LevelScreen, ABonusLevelWithoutMovesGoesOnWithFreeCards) {
    UseNoBuyIn(true);  // as for every player
    Table table(R"json("NumOfCards": 2, "CardPosition": ["(-80,0)", "(80,0)"], "CardRotation": [0, 0], "MapSequence": [0, 1],
        "NumberOfDeckCards": 2, "TalonSequence": [5, 18])json");
    table.Rules().IsBonusLevel = true;
    ZovoraziPlusCards::Instance->LevelStart();
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("BonusLevelPlusCards"); }, 10)) << table.game.Seen();
    table.game.Pass(1);
    EXPECT_FALSE(table.game.Sees("End_Game_Btn"));
    table.game.Tap("BonusLevelPlusCards");
    EXPECT_TRUE(table.game.Until([&] { return table.Board().Deck_Cards.Count() == 5; }, 10));
}
