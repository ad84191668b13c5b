#include "game/analytics/NavigationManager.h"

#include "game/dashboard/DashboardUI.h"
#include "game/foundation/Extensions.h"
#include "game/hud/PlayingUI.h"
#include "game/startup/SplashScreen.h"

namespace NavigationManager {

void PushScreen(const SceneObject& screen) { PushScreen(Extensions::GetCurrentScreenName(screen)); }

void PushScreen(const std::string& name) {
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
    if (!ScreenStack.empty()) ScreenStack.erase(ScreenStack.begin(), ScreenStack.end() - 1);
}

std::string GetCurrentScreenName() {
    if (SplashScreen::Instance) return "splash_screen";
    if (DashboardUI::Instance) return "home";
    return PlayingUI::Instance ? "game" : "";
}

}
