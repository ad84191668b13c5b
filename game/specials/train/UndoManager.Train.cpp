#include "game/specials/undo/UndoManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"

// The piece flies from the pile back under its card.
void UndoManager::ReturnTrainTrack(Ref<Card> card, float seconds) {
    GameManager::Instance->TrainTracksUndoSequence(BoardManager::Instance->Map_Parent->ToWorld(PlaceOnTable(*card)), seconds);
}
