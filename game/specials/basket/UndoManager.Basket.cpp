#include "game/specials/undo/UndoManager.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/Card.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"

void UndoManager::NoteInBalloon(const Card& card) {
    const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::Instance;
    if (!basket) return;
    GameStateHelper::UpdateBallonBasketCard(*basket->Balloons[card.BalloonCardIndex], false);
    basket->CountRedCard(card, -1);
}

void UndoManager::ReturnToBalloon(Ref<Card> card) {
    if (const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::Instance)
        basket->Run(basket->UndoBalloonCard(card));
}
