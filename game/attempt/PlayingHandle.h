#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// A level attempt: from its start to its end, with all offers to go on.
class PlayingHandle : public Component {
public:
    static inline Ref<PlayingHandle> Instance;

    void RestoreGameState() { NotBuiltYet(); }
    void CloseBoosterInfoClick() { NotBuiltYet(); }
    void OnGameOver() { NotBuiltYet(); }
};
