#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The climb through Ziraza's castle while a player takes part.
class ZerirarCastleGameManager : public Component {
public:
    static inline Ref<ZerirarCastleGameManager> Instance;

    bool ShouldShowTimer = false;

    // How far the player has come, after a level. It hands back control by `next`.
    bool ShouldShowZerirarCastleProgress() const { return NotBuiltYet(); }
    Task<> ShowZerirarCastle(bool /*isWin*/, std::function<void()> next) {
        NotBuiltYet();
        next();
        co_return;
    }
};
