#pragma once

#include "engine/scene/Component.h"

// The climb through Ziraza's castle while a player takes part.
class ZerirarCastleGameManager : public Component {
public:
    static inline Ref<ZerirarCastleGameManager> Instance;

    bool ShouldShowTimer = false;
};
