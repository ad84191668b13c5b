#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Signs the player in to an account of another maker.
class LoginConfig : public Component {
public:
    static inline Ref<LoginConfig> Instance;

    static inline bool isLoginTriedFromProfile = false;

    void SignInSceneExceptionRaise() { NotBuiltYet(); }
};
