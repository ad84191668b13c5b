#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Canvas;
class Image;

// The home screen as the player sees it.
class DashboardUI : public Component {
public:
    static inline Ref<DashboardUI> Instance;

    Ref<Image> Overlays;  // dims the screen behind a popup
    Ref<Canvas> OverlayHUD;
    Ref<SceneObject> LeaveGame, SaveProgress, StoreInitFailPopup, ViewAreaScreen, LevelStart, DaviLevelStart;
    Ref<SceneObject> AreaScreen, NoInternet;
    Ref<SceneObject> SplashScreen;  // covers it until it has loaded

    void OnLeaveButton() { NotBuiltYet(); }
    void ExceptionRaiseNoInternet(std::function<void()> /*retry*/, std::function<void()> /*close*/) { NotBuiltYet(); }
    void CloseWatch() { NotBuiltYet(); }
    // A look at the events to come; then the action runs.
    Task<> SetEventForeshadow(std::function<void()> action) {
        NotBuiltYet();
        action();
        co_return;
    }
};
