#pragma once

#include "engine/scene/Component.h"

// The screen after a lost level.
class GameOverUI : public Component {
public:
    static inline Ref<GameOverUI> Instance;
};
