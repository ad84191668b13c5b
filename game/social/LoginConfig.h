#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Signs the player in to an account of another maker.
class LoginConfig : public Component {
public:
    static inline Ref<LoginConfig> Instance;

    static inline bool isLoginTriedFromProfile = false, isLoginTriedFromLeaderboard = false;
    static inline bool isSameUserAfterLogin = false;  // the sign-in has brought back the player who was there

    void SignInSceneExceptionRaise() { NotBuiltYet(); }
};
