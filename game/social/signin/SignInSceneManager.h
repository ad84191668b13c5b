#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Button;
class Image;
class Text;

// The scene through which the game passes when the account changes, or has been deleted. It ends with the first scene anew; a
// game that is ended before that comes back here at its next start.
class SignInSceneManager : public Component {
public:
    static inline Ref<SignInSceneManager> Instance;

    void OnLoginComplete();

    // `action` runs when the player has asked for another try. While the popup is open, the first one holds.
    void ExceptionRaiseNoInternet(std::function<void()> action);
    void ShowNoInternetPopup();
    void CloseNoInternetPopup();
    void OnTryAgainButtonClicked() { CloseNoInternetPopup(); }

    Ref<SceneObject> NoInternetPopup = InScene("NoInternetPopup");
    Ref<Button> TryAgainButton = InScene("TryAgainButton");
    Ref<Image> Overlays = InScene("Overlays");  // dims the screen behind a popup
    Ref<Text> SignInStatusText = InScene("SignInStatusText");

private:
    void OnCreate() override;
    void OnStart() override;
    Task<> Begin();
    void BeginSignIn();
    void HandleDeleteAccountReboot();

    std::function<void()> OnRetryButtonAction;
};
