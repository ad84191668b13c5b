/*
 * Keeps the stack of screen names that analytics events refer to, and separately tells the current
 * screen from the scene that is loaded.
 */
#include "game/analytics/NavigationManager.h"

#include "engine/scene/Stage.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"

namespace Words = Constants::AnalyticsConstants;

namespace NavigationManager {

void PushScreen(const SceneObject& screen) { PushScreen(Extensions::GetCurrentScreenName(screen)); }

void PushScreen(const std::string& name) {
    // A name that is already on top is ignored, so opening the same screen twice needs one pop,
    // and PreviousScreen stays as it was.
    if (name.empty() || name == PeekScreen()) return;
    PreviousScreen = PeekScreen();
    ScreenStack.push_back(name);
}

std::string PeekScreen() { return ScreenStack.empty() ? "" : ScreenStack.back(); }

std::string PopScreen(const std::string& name) {
    if (ScreenStack.empty()) return "";
    PreviousScreen = PeekScreen();
    if (PreviousScreen != name) return "";
    ScreenStack.pop_back();
    return name;
}

void ClearStackExceptTop() {
    // Turns home, map, game into just game. The check matters, as end() - 1 is undefined on an
    // empty vector.
    if (!ScreenStack.empty()) ScreenStack.erase(ScreenStack.begin(), ScreenStack.end() - 1);
}

std::string GetCurrentScreenName() {
    // A missing root is read as an empty scene name.
    const Ref<SceneObject> root = Stage::Scene().Child(0);
    const std::string scene = root ? root->Name() : "";
    if (scene == Constants::SceneName::SPLASH) return Words::ScreenName::SPLASH_SCREEN;
    if (scene == Constants::SceneName::DASHBOARD) return Words::ScreenName::HOME;
    return scene == Constants::SceneName::ZOVORAZI ? Words::ScreenName::GAME : "";
}

}
