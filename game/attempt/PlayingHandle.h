#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// One attempt at a level, from its start to the way out.
class PlayingHandle : public Component {
public:
    static inline Ref<PlayingHandle> Instance;

    void RestoreGameState() { NotBuiltYet(); }
};
