#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Image;
class Text;

// The way from the app's icon to the home screen.
class SplashScreen : public Component {
public:
    static inline Ref<SplashScreen> Instance;

    bool isFirstOpen = false;          // of this install
    bool isAppUpdate = false;          // the first start of a new version
    bool IsDataFetchMandatory = true;  // false: the game starts again after a sign-in and has all it needs
    bool isUserDeleted = false;        // the start runs again because the server has deleted the account
    bool IsServerDataFetched = false;
    bool CanStartPlay = false;
    bool IsAnalyticsInitilized = false;
    bool isExperimentFetched = false;
    bool IsDataOverride = false;  // the player's record is applied and the game is on its way

    Ref<Image> Overlays = InScene("Overlays");            // dims the screen behind a popup
    Ref<SceneObject> ScreenIntro = Maybe("ScreenIntro");  // plays before all else

    bool IsUserPermissionCatch = false;  // the game may begin
    Ref<Text> LoadingText = InScene("LoadingText");
    void UpdateLoadingText(float percentage);  // of a download

    // ---- The way out: SplashScreen.Leave.cpp ----

    Ref<SceneObject> LeaveGame = InScene("LeaveGame");
    void OnLeaveButton();  // asks whether to leave, or takes the question back
    void ExitGame();

    void Restart() { NotBuiltYet(); }
    void HandleAreaMovement() { NotBuiltYet(); }
    void ShowNewInternetPopup() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
    Task<> PlayPanelPopUpCloseSound();
    Task<> ExitQuitGame();
};
