#include "game/screens/StackManager.h"

#include "engine/data/Preferences.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Heard.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

struct Screens : FirstScreenTest {
    StackManager& stack = *StackManager::Instance;

    Ref<SceneObject> Open(const char* tag) {
        const Ref<SceneObject> screen = SceneObject::Create(tag);
        screen->SetTag(tag);
        stack.PushScreen(screen);
        return screen;
    }
};

}

TEST_F(Screens, OnlyTheTopmostLeavesTheStack) {
    const Ref<SceneObject> first = Open("Settings"), second = Open("Store");
    stack.PushScreen(first);
    EXPECT_EQ(stack.Stacks.size(), 2u);
    EXPECT_FALSE(stack.TryPopScreen(first));
    EXPECT_EQ(stack.PeekScreen(), second);
    EXPECT_TRUE(stack.TryPopScreen(second));
    EXPECT_EQ(stack.PopScreeen(), first);
    EXPECT_FALSE(stack.PopScreeen());
}

TEST_F(Screens, DestroyedScreensCountAsAbsent) {
    const Ref<SceneObject> first = Open("ViewArea"), second = Open("Store"), third = Open("StoreState");
    SceneObject::Destroy(second);
    SceneObject::Destroy(third);
    EXPECT_FALSE(stack.PeekScreen());
    EXPECT_TRUE(stack.HasActiveScreen());
    EXPECT_FALSE(StackExtension::IsZoomable());
    EXPECT_FALSE(StackExtension::IsNullable());  // drops the destroyed ones
    EXPECT_TRUE(StackExtension::IsZoomable());
    SceneObject::Destroy(first);
    EXPECT_TRUE(StackExtension::IsNullable());
}

TEST_F(Screens, TheBackKeyAsksBeforeItLeaves) {
    game.Back();
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("LeaveGame"));
    EXPECT_EQ(stack.Stacks.size(), 1u);
    game.Back();
    game.Back();  // impatient: the popup is closing already
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("LeaveGame"));
    EXPECT_TRUE(stack.Stacks.empty());
}

TEST_F(Screens, WhoStaysIsHeardWhateverHasOpenedBehind) {
    for (const char* button : {"LeaveGame/StayBtn", "LeaveGame/CloseBtn"}) {
        game.Back();
        game.Pass(0.5);
        const Ref<SceneObject> behind = Open("NewContent");
        Heard();
        game.Tap(button);
        game.Pass(0.5);
        EXPECT_FALSE(game.Sees("LeaveGame")) << button;
        EXPECT_EQ(Heard(), (SoundNames{"ButtonClick_Clip", "PanelPopUpClose_Clip"})) << button;
        EXPECT_EQ(stack.PopScreeen(), behind);
    }
}

TEST_F(Screens, APopupThatClosesBeneathAnotherLeavesTheStack) {
    game.Back();
    game.Pass(0.5);
    const Ref<SceneObject> lower = stack.PeekScreen(), upper = Open("StoreState");
    Extends::ClosePopup(lower);
    EXPECT_EQ(stack.Stacks, std::vector{upper});
}

TEST_F(Screens, TheBackKeyWaitsForTheGame) {
    Open("RatingUs")->SetActive(false);
    auto wasHandled = [&] {
        game.Back();
        return Preferences::GetInt("IsRatingDisableOnThisLevel") == 1;
    };
    ProcessConfig::Instance->IsDownloading = true;
    EXPECT_FALSE(wasHandled());
    ProcessConfig::Instance->IsDownloading = false;
    InputController::Instance->DisableInput();
    EXPECT_FALSE(wasHandled());
    InputController::Instance->EnableInput();
    EXPECT_TRUE(wasHandled());

    // Some buttons work even while the game is busy.
    Preferences::DeleteAll();
    ProcessConfig::Instance->IsDownloading = true;
    stack.OnBackBtn();
    EXPECT_EQ(Preferences::GetInt("IsRatingDisableOnThisLevel"), 1);
}

TEST_F(Screens, WhatFollowsAPopupHappensOnce) {
    std::string log;
    stack.SetBackButtonCompleteAction([&] { log += "now "; }, [&] { log += "next "; });
    EXPECT_EQ(log, "now ");
    stack.OnBackButtonEvent();
    stack.OnBackButtonEvent();
    EXPECT_EQ(log, "now next ");
}
