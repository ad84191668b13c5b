#pragma once

#include "engine/ui/Taps.h"
#include "tests/game/board/Table.h"

// Taps a thing if a finger can reach it now. Tells whether it is there at all.
inline bool TapIfReached(Table& table, const char* name) {
    if (!table.game.Sees(name)) return false;
    if (!Taps::AreHeard()) return true;
    const Ref<SceneObject> object = table.game.Find(name);
    if (Taps::WouldReach(*object, object->ToWorld(object->Area().Center()))) table.game.Tap(name);
    return true;
}
