#pragma once

#include "engine/scene/Component.h"

// Takes back the player's moves, one at a time.
class UndoManager : public Component {
public:
    static inline Ref<UndoManager> Instance;

    bool Is_Undo_Task_Following = false;  // after a plus card, the move below it is taken back at once
    bool Is_Undo_Task_Running = false;
};
