#include "game/specials/undo/UndoManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/specials/train/TrainLevel.h"

// The piece flies from the pile back under its card.
void UndoManager::ReturnTrainTrack(Ref<Card> card, float seconds) {
    TrainLevel::Instance->TrainTracksUndoSequence(BoardManager::Instance->Map_Parent->ToWorld(PlaceOnTable(*card)), seconds);
}
