#pragma once

#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "game/developer/Words.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"
#include "tests/game/Watching.h"

// A player at home in the whole game, for events that need its server.
struct Visitor {
    Game& game;

    void Await(Task<> task) const {
        const Running running = Start(std::move(task));
        EXPECT_TRUE(game.Until([&] { return !running; }, 120)) << game.Seen();
    }
    void Rest() const { Await(Words::Home()); }
    void ComeHome(TriggerName trigger = TriggerName::APP_LAUNCH) const {
        game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; });
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ProcessConfig::Instance->TriggerName = trigger;
        EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; }));
    }
    bool Appears(const char* name, double seconds = 10) const { return Meets(game, name, seconds); }
    std::string WordsOf(const char* name) const { return game.Find(name)->Get<Text>()->Content(); }
};
