#include "game/specials/undo/UndoManager.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"

// No card moves, and neither coins nor the streak change: it only shows the waste card again.
void UndoManager::Mirror_Card_Undo() {
    Top().Card->Get<Mirror>()->EnableMirrorCard();
    Undo_Data_Record.pop_back();
    Charge();
    if (!ZovoraziPlusCards::Instance->PlusCards->IsActive()) OfferExtraCards();
}
