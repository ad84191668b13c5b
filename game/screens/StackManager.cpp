#include "game/screens/StackManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/scene/Stage.h"
#include "game/screens/Closing.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"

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

void StackManager::OnBackKey() {
    if (!IsOn() || !CanClose()) return;
    const ProcessConfig& game = *ProcessConfig::Instance;
    const bool passes = BackKeyPasses.Any();
    if ((game.InProcess(false) && !game.IsViewAreaAllow() && !passes) || BackKeyHolds.Any()) return;
    IsBackButtonClicked = true;
    IsIgnoreProcessStatus |= passes;
    OnBackButtonPressed();
}

void StackManager::OnBackButtonPressed() {
    const Ref<SceneObject> top = PeekScreen();
    if (StackExtension::IsContain(top, "StoreState")) IsIgnoreProcessStatus = true;

    const ProcessConfig& game = *ProcessConfig::Instance;
    if (game.InProcess(false) && !IsIgnoreProcessStatus && !game.IsViewAreaAllow()) return;
    IsIgnoreProcessStatus = false;
    if (top)
        Closing::Ways.Close(top);
    else if (IsBackButtonClicked && !game.InProcess(false))
        OpenLeavePanel();
    IsBackButtonClicked = false;
}

void StackManager::OnBackBtn() {
    IsIgnoreProcessStatus = true;
    OnBackButtonPressed();
}

void StackManager::CloseTop(std::function<void()> next) {
    if (HasActiveScreen())
        SetBackButtonCompleteAction([this] { OnBackBtn(); }, std::move(next));
    else if (next)
        next();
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
