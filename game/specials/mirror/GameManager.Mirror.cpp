#include "game/match/GameManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"

void GameManager::ShakeActiveMirrorCards() {
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (card->isMirrorCard && card->isMirrorCardActivated) card->Shake(true, true, true);
}
