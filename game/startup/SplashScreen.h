#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;

// The way from the app's icon to the home screen.
class SplashScreen : public Component {
public:
    static inline Ref<SplashScreen> Instance;

    bool isExperimentFetched = false;
    bool IsDataOverride = false;  // the player's record is applied and the game is on its way

    Ref<Image> Overlays = InScene("Overlays");           // dims the screen behind a popup
    Ref<SceneObject> ScreenIntro = Maybe("ScreenIntro");  // plays before all else

    bool IsUserPermissionCatch = false;  // the game may begin
    Ref<Text> LoadingText = InScene("LoadingText");
    void UpdateLoadingText(float percentage);  // of a download

    // ---- The way out: SplashScreen.Leave.cpp ----

    Ref<SceneObject> LeaveGame = InScene("LeaveGame");
    void OnLeaveButton();  // asks whether to leave, or takes the question back
    void ExitGame();

private:
    void OnCreate() override { Instance = this; }
    Task<> PlayPanelPopUpCloseSound();
    Task<> ExitQuitGame();
};
