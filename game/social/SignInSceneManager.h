#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Image;

// The scene in which a player changes the account.
class SignInSceneManager : public Component {
public:
    static inline Ref<SignInSceneManager> Instance;

    void OnLoginComplete() { NotBuiltYet(); }

    Ref<Image> Overlays;  // dims the screen behind a popup
};
