#include "game/board/BoardManager.h"
#include "engine/data/NotBuiltYet.h"

void BoardManager::SetIsCardUnderCloud() { NotBuiltYet(); }

void BoardManager::FlipCardOnCloudFadeAndSetVariables(Ref<Card> /*card*/) { NotBuiltYet(); }

Task<> BoardManager::AllKiteBlockersFlyOffWhenBoardIsEmpty() {
    NotBuiltYet();
    co_return;
}
