#include "game/specials/undo/UndoManager.h"
#include "game/cards/Card.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"

void UndoManager::ReturnToBalloon(Ref<Card> card) {
    if (const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::Instance)
        basket->Run(basket->UndoBalloonCard(card));
}
