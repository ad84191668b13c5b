#pragma once

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"

ENUM(Game_States, PAUSE, RESTORE, PLAY, WIN, OVER)

// The rules of a move and what follows from it.
class GameManager : public Component {
public:
    static inline Ref<GameManager> Instance;

    Game_States Current_Game_State = Game_States::PAUSE;
};
