#include "game/specials/basket/BalloonView.h"

#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/match/GameManager.h"

COMPONENT(BalloonView, OnCardButtonClicked);

void BalloonView::SetIndex(int index) {
    for (const Ref<Card>& card : {Card1, Card2}) {
        card->IsBalloonCard = card->Is_Folded = true;
        card->BalloonCardIndex = index;
        card->SetCardData(Constants::LevelJson::MANIPULATE_INDEX, 0, 0, 0, 0, 0);
    }
    CopyCard();
}

void BalloonView::CopyCard() {
    Card2->Card_Type = Card1->Card_Type;
    Card2->SetCard_Number(Card1->Card_Number());
}

void BalloonView::FlipCard() {
    BoardManager& board = *BoardManager::Instance;
    if (!GameManager::IsResuming()) AudioManager::Instance->Play_CardOpenClip();
    for (const Ref<Card>& card : {Card1, Card2}) board.Run(board.Flip_Card_Anim(card, false));
    board.AddCardForLevelPlayData(Card2);
    GameStateHelper::UpdateBallonBasketCard(*this, false);
}
