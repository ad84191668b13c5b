#include "game/specials/undo/UndoManager.h"
#include "game/specials/gem/Gem.h"

// The card goes back like any other, and its gem follows it.
Task<> UndoManager::Match_Gem_Card_Undo() {
    const Ref<Gem> gem = Top().Card->Get<Gem>();
    co_await All(Card_Match_Undo(), gem->LeaveShield());
}
