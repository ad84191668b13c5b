#pragma once

#include "engine/scene/Component.h"

class Image;

// The scene in which a player changes the account.
class SignInSceneManager : public Component {
public:
    static inline Ref<SignInSceneManager> Instance;

    Ref<Image> Overlays;  // dims the screen behind a popup
};
