#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The way from the app's icon to the home screen.
class SplashScreen : public Component {
public:
    static inline Ref<SplashScreen> Instance;

    bool isFirstOpen = false;  // of this install
    bool isAppUpdate = false;  // the first start of a new version
    bool IsDataFetchMandatory = true;  // false: the game starts again after a sign-in and has all it needs
    bool isUserDeleted = false;        // the start runs again because the server has deleted the account
    bool IsServerDataFetched = false;
    bool CanStartPlay = false;
    bool IsAnalyticsInitilized = false;
    bool isExperimentFetched = false;

    void Restart() { NotBuiltYet(); }
    void HandleAreaMovement() { NotBuiltYet(); }
    void ShowNewInternetPopup() { NotBuiltYet(); }
};
