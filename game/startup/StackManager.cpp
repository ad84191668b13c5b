#include "game/startup/StackManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/scene/Stage.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/hud/FirstTimeUserInterface.h"
#include "game/hud/PlayingUI.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/startup/InputController.h"
#include "game/startup/ProcessConfig.h"
#include "game/startup/SplashScreen.h"
#include "game/store/StoreConfig.h"

COMPONENT(StackManager, OnBackButtonPressed, OnBackBtn);

void StackManager::OnCreate() {
    Instance = this;
    Object().SetParent(Stage::Kept());
    Engine::Back.Add(this, &StackManager::OnBackKey);
}

void StackManager::OnEnable() { OnBackButtonComplete.Add(this, &StackManager::ProcessBackButtonCompleteAction); }
void StackManager::OnDisable() { OnBackButtonComplete.RemoveOf(this); }

// ---- The stack ----

void StackManager::PushScreen(Ref<SceneObject> screen) {
    if (std::find(Stacks.begin(), Stacks.end(), screen) == Stacks.end()) Stacks.push_back(std::move(screen));
}

Ref<SceneObject> StackManager::PopScreeen() {
    if (Stacks.empty()) return nullptr;
    Ref<SceneObject> top = Stacks.back();
    Stacks.pop_back();
    return top;
}

bool StackManager::DropDestroyed() {
    while (!Stacks.empty() && !Stacks.back()) Stacks.pop_back();
    return Stacks.empty();
}

bool StackManager::TryPopScreen(Ref<SceneObject> screen) {
    if (DropDestroyed() || Stacks.back() != screen) return false;
    Stacks.pop_back();
    return true;
}

Ref<SceneObject> StackManager::PeekScreen() const { return Stacks.empty() ? nullptr : Stacks.back(); }

bool StackManager::HasActiveScreen() const {
    return std::any_of(Stacks.begin(), Stacks.end(), [](const Ref<SceneObject>& screen) { return bool(screen); });
}

// ---- Back ----

bool StackManager::CanClose() const { return InputController::CanInput; }

static bool IsSomethingElseFirst() {
    return (StoreConfig::Instance && StoreConfig::Instance->IsProcessingPurchaseInUI) ||
           (DashboardTutorial::Instance && DashboardTutorial::Instance->IsTutorialEnable) ||
           (FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay());
}

void StackManager::OnBackKey() {
    if (!IsOn() || !CanClose()) return;
    const ProcessConfig& game = *ProcessConfig::Instance;
    if ((game.InProcess(false) && !game.IsViewAreaAllow()) || IsSomethingElseFirst()) return;
    IsBackButtonClicked = true;
    OnBackButtonPressed();
}

void StackManager::OnBackButtonPressed() {
    const Ref<SceneObject> top = PeekScreen();
    if (StackExtension::IsContain(top, "StoreState")) IsIgnoreProcessStatus = true;

    const ProcessConfig& game = *ProcessConfig::Instance;
    if (game.InProcess(false) && !IsIgnoreProcessStatus && !game.IsViewAreaAllow()) return;
    IsIgnoreProcessStatus = false;
    if (top)
        Close(top);
    else if (IsBackButtonClicked && !game.InProcess(false))
        OpenLeavePanel();
    IsBackButtonClicked = false;
}

void StackManager::OnBackBtn() {
    IsIgnoreProcessStatus = true;
    OnBackButtonPressed();
}

static void SaveProgress() { ServerConfig::Instance->SaveGlobalData(0); }

// The way out of a level. It stays shut while a bomb goes off and while the first level is being explained.
static void LeaveLevel() {
    const Ref<GameManager>& level = GameManager::Instance;
    const Ref<FirstTimeUserInterface>& tutorial = FirstTimeUserInterface::Instance;
    if (level && level->IsBombAnimationRunning) return;
    if (tutorial && tutorial->IsTutorialProcessing && ServerDataConfig::CurrentLevelIndex() == 1) return;
    if (BoardManager::Instance && BoardManager::Instance->GetMapCardCount() == 0) return;
    if (ProcessConfig::Instance->InProcess(false)) return;
    SaveProgress();
    PlayingUI::Instance->OnLeaveButton();
}

void StackManager::OpenLeavePanel() {
    if (const Ref<SplashScreen>& splash = SplashScreen::Instance)
        if (!splash->ScreenIntro || !splash->ScreenIntro->IsActive()) splash->OnLeaveButton();
    if (DashboardUI::Instance) {
        SaveProgress();
        DashboardUI::Instance->OnLeaveButton();
    }
    if (PlayingUI::Instance) LeaveLevel();
}

void StackManager::SetBackButtonCompleteAction(std::function<void()> now, std::function<void()> next) {
    now();
    OnBackButtonCompleteAction = std::move(next);
}

void StackManager::ProcessBackButtonCompleteAction() {
    if (auto action = std::exchange(OnBackButtonCompleteAction, nullptr)) action();
}

namespace StackExtension {

bool IsContain(const Ref<SceneObject>& screen, std::string_view tag) { return screen && screen->Tag() == tag; }

bool IsNullable() { return !StackManager::Instance || StackManager::Instance->DropDestroyed(); }

bool IsZoomable() { return StackManager::Instance && IsContain(StackManager::Instance->PeekScreen(), "ViewArea"); }

}
