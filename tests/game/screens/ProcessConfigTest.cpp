#include "game/hud/TalonTray.h"
#include "game/screens/Animating.h"
#include "game/screens/ProcessConfig.h"

#include "engine/ui/Taps.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/match/GameManager.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"
#include "game/specials/undo/UndoManager.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

template <class T>
Ref<T> Put(const char* name) {
    Ref<T> component = SceneObject::Create(name)->Add<T>();
    T::Instance = component;
    return component;
}

struct Busy : FirstScreenTest {
    ProcessConfig& process = *ProcessConfig::Instance;
};

}

TEST_F(Busy, WhatKeepsTheGameBusy) {
    struct {
        const char* what;
        bool ProcessConfig::* flag;
        bool general, duringPopups, pirates, isReset;
    } const cases[] = {
        {"a popup", &ProcessConfig::IsPopupProcessing, true, true, true, true},
        {"a scene change", &ProcessConfig::IsSceneUpdating, true, true, true, true},
        {"a download", &ProcessConfig::IsDownloading, true, true, true, true},
        {"the area view", &ProcessConfig::IsViewing, true, true, true, true},
        {"an ad", &ProcessConfig::IsAdDisplaying, true, true, true, true},
        {"a sign-in", &ProcessConfig::IsLogging, true, true, false, false},
        {"a restart", &ProcessConfig::IsRebooting, true, true, false, false},
        {"a purchase", &ProcessConfig::IsPurchasing, false, false, false, false},
    };
    EXPECT_FALSE(process.InProcess(false));
    for (const auto& one : cases) {
        process.*one.flag = true;
        EXPECT_EQ(process.InProcess(false), one.general) << one.what;
        EXPECT_EQ(process.InProcess(true), one.duringPopups) << one.what;
        EXPECT_EQ(process.InBombProcess(false), one.pirates) << one.what;
        process.ResetProcess();
        EXPECT_EQ(process.*one.flag, !one.isReset) << one.what;
        process.*one.flag = false;
    }
    InputController::Instance->DisableInput();
    EXPECT_TRUE(process.InProcess(true) && process.InBombProcess(true));
}

TEST_F(Busy, UntilTheLastAnimationEnds) {
    std::optional<Animating> forgotten(std::in_place);
    {
        const Animating another = *forgotten;
        EXPECT_TRUE(process.InProcess(false));
        EXPECT_FALSE(process.InProcess(true) || process.InBombProcess(false));
    }
    EXPECT_TRUE(process.InProcess(false)) << "the first to end has ended them all";
    process.ResetProcess();
    const Animating next;
    forgotten.reset();
    EXPECT_TRUE(process.InProcess(false)) << "one that was ended already ends the next";
}

TEST_F(Busy, ALevelHasReasonsOfItsOwn) {
    const Ref<GameManager> level = Put<GameManager>("GameManager");
    level->Current_Game_State = Game_States::PAUSE;
    EXPECT_TRUE(process.InProcess(true));
    level->Current_Game_State = Game_States::PLAY;
    EXPECT_FALSE(process.InProcess(false) || process.InBombProcess(false));
    {
        Unrest::Kind move{"a move", Unrest::Buttons};
        const Unrest::Work moving(move);
        EXPECT_TRUE(process.InProcess(false));
        EXPECT_FALSE(process.InProcess(true) || process.InBombProcess(false));
    }

    Put<UndoManager>("Undo")->Is_Undo_Task_Running = true;
    EXPECT_TRUE(process.InProcess(true));
    EXPECT_FALSE(process.InBombProcess(true));
    UndoManager::Instance->Is_Undo_Task_Running = false;
    Put<TalonTray>("Tray")->IsPlusFiveCardsAdding = true;
    EXPECT_TRUE(process.InProcess(true) && process.InBombProcess(true));
    TalonTray::Instance->IsPlusFiveCardsAdding = false;

    StackManager::Instance->PushScreen(SceneObject::Create("Pause"));
    EXPECT_FALSE(process.InProcess(false));
    EXPECT_TRUE(process.InBombProcess(false));
}

TEST_F(Busy, OnlyTheEndOfALevelIsAnnounced) {
    int announced = 0;
    ProcessConfig::OnLevelEndTrigger.Add([&] { ++announced; });
    process.SetCurrentTrigger(TriggerName::FOREGROUND);
    EXPECT_EQ(process.GetCurrentTrigger(), TriggerName::FOREGROUND);
    EXPECT_EQ(announced, 0);
    process.SetCurrentTrigger(TriggerName::DAVI_LEVEL_WIN);
    EXPECT_EQ(announced, 1);
}

TEST_F(Busy, TheInputLockIsOneFlag) {
    InputController& input = *InputController::Instance;
    input.DisableInput();
    input.DisableInput();
    EXPECT_FALSE(Taps::AreAllowed());
    const Ref<SceneObject> second = SceneObject::Create("InputController");
    second->Add<InputController>();
    game.Pass(0.1);
    EXPECT_FALSE(second);
    EXPECT_FALSE(InputController::IsInputEnabled());
    input.EnableInput();
    EXPECT_TRUE(Taps::AreAllowed() && InputController::IsInputEnabled());
}
