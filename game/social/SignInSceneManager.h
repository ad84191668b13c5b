#pragma once

#include "engine/scene/Component.h"

// The scene in which a player changes the account.
class SignInSceneManager : public Component {
public:
    static inline Ref<SignInSceneManager> Instance;

    Ref<SceneObject> Overlays;  // dims the screen behind a popup
};
