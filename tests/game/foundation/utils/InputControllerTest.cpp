#include "game/foundation/utils/InputController.h"

#include <gtest/gtest.h>

#include "tests/Game.h"

TEST(UtilsInputController, OneBackPressIsHeardAtATime) {
    Game game("");
    Ref<Utils::InputController> input = SceneObject::Create("Input")->Add<Utils::InputController>();
    int heard = 0;
    Utils::InputController::OnBackButtonPressedEvent.Add([&](bool, const std::string&) { ++heard; });
    game.Back();
    game.Pass(0.3);
    game.Back();
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(Utils::InputController::canInput());
    game.Pass(0.5);
    EXPECT_TRUE(Utils::InputController::canInput());

    input->DisableInputForDelay(0.2f);
    input->DisableInput();  // for good: the pending release is off
    game.Pass(0.5);
    EXPECT_FALSE(Utils::InputController::canInput());
    input->EnableInput();
    EXPECT_TRUE(Utils::InputController::canInput());
}
