#include "game/specials/undo/UndoManager.h"
#include "engine/ui/Canvas.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"

static constexpr int SlotAtRest = 16, SlotDuringFlight = 25;

// The player has a wild card again, also one that was bought: its coins don't come back.
Task<> UndoManager::Draw_Wild_Card_Undo() {
    BoardManager& board = *BoardManager::Instance;
    ZovoraziWildCard& slot = *ZovoraziWildCard::Instance;
    const Ref<Card> card = Top().Card;
    GameStateManager::SetPowerUsedCount(--GameManager::Instance->Power_Used_Count);
    Set_Coins_And_Streak();
    board.ProcessHeadCard(card, true);
    card->EnableCard();

    slot.ResetCard();
    slot.WildCardParent->Get<Canvas>()->SetOrder(SlotDuringFlight);
    board.Set_Card_Parent(card, slot.WildCardParent);
    Run(card->Move_Card_Anim([] { ZovoraziWildCard::Instance->WildCardParent->Get<Canvas>()->SetOrder(SlotAtRest); }));
    Run(PlayCardUndoSound());
    co_await Remove_Extra_Wild_Cards();
}

// The one that had taken its place in the slot.
Task<> UndoManager::Remove_Extra_Wild_Cards() {
    ZovoraziWildCard& slot = *ZovoraziWildCard::Instance;
    co_await Seconds(0.75);
    while (slot.WildCardParent->ChildCount() > 1) SceneObject::Destroy(slot.WildCardParent->Child(0));
    // Only now, as the undo is paid: a level that is left before has the card on the pile.
    slot.SetCurrentCount(slot.CurrentCount() + 1);
    slot.SetData();
    Pop_Undo_Data(true);
    ServerConfig::Instance->SaveLocalData();  // its use may have been saved meanwhile
    co_await Seconds(0.1);
    slot.IsCardSpawn = true;
    slot.Badge->PutCountOn(slot.WildCardParent->Child(0));
}
