#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Image;

// The scene through which the game passes when the account changes, or has been deleted.
class SignInSceneManager : public Component {
public:
    static inline Ref<SignInSceneManager> Instance;

    void OnLoginComplete() { NotBuiltYet(); }

    Ref<Image> Overlays = InScene("Overlays");  // dims the screen behind a popup

private:
    void OnCreate() override;
    void OnStart() override;
    void BeginSignIn() { NotBuiltYet(); }
    Task<> HandleDeleteAccountReboot();
};
