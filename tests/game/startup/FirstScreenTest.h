#pragma once

#include <gtest/gtest.h>

#include "game/screens/InputController.h"
#include "game/startup/SplashScreen.h"
#include "tests/Game.h"

// The game stays on its first screen, with all that lives as long as the app.
struct FirstScreenTest : testing::Test {
    Game game;

    void SetUp() override {
        SplashScreen::Instance->SetEnabled(false);
        InputController::Instance->EnableInput();  // the start, which takes no taps, never comes
        game.Pass(0.1);
    }
};
