#include "game/specials/undo/UndoManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> UndoManager::Match_Gem_Card_Undo() { co_await Card_Match_Undo(); }
bool UndoManager::HasLostItsPartner(const Card&) const { return NotBuiltYet(); }
void UndoManager::HoldRopes() { NotBuiltYet(); }
Task<> UndoManager::RopePairUndo() {
    NotBuiltYet();
    co_return;
}
Task<> UndoManager::GlideWithRope(Ref<Card> card) { co_await FlyToTable(card); }
void UndoManager::TieAgain(Ref<Card>) { NotBuiltYet(); }
void UndoManager::RaiseAmongRopes(Ref<Card>) { NotBuiltYet(); }
void UndoManager::OrderAmongRopes(Ref<Card>) { NotBuiltYet(); }
void UndoManager::ReturnKite(const KiteBlockerUndoData&) { NotBuiltYet(); }
void UndoManager::ReturnTrainTrack(Ref<Card>, float) { NotBuiltYet(); }
void UndoManager::ReturnToBalloon(Ref<Card>) { NotBuiltYet(); }
