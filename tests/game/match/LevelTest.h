/*
 * Gives tests a running game with a chosen level in play. The constructor loads the configuration,
 * Start deals the level and waits for it, and the accessors then reach its singletons, so they may
 * be used only after Start.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "game/board/BoardManager.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/Game.h"
#include "tests/game/match/Cards.h"

// A real level, dealt and ready to be played.
struct LevelTest : testing::Test {
    Game game{"Startup/Persistent"};

    LevelTest() {
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        UseBuiltInPayloads();
    }

    void Start(int level) {
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
        // Done before the scene is made, so that tutorials already count as seen when the level
        // begins.
        SeenTutorials::AddAll();
        Templates::MakeScene("Scenes/ZovOrazi");
        auto isReady = [] {
            return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::PLAY &&
                   !BoardManager::Instance->Is_Card_Draw;
        };
        // A failed ASSERT leaves only Start; the body of the calling test still goes on.
        ASSERT_TRUE(game.Until(isReady, 20)) << game.Seen();
    }

    GameManager& Match() { return *GameManager::Instance; }
    BoardManager& Board() { return *BoardManager::Instance; }
    Ref<Card> OpenCard() {
        return Board().Map_Cards.Find([](const Ref<Card>& card) { return !card->Is_Folded; });
    }
};
