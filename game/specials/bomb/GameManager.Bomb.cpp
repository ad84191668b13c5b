#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

void GameManager::MoveNumberForTurnBasedBombCardUpdated(bool /*IsUndoMove*/) { NotBuiltYet(); }

void GameManager::CheckForBlast(Ref<Card> /*bomb*/, int /*ValueChange*/) { NotBuiltYet(); }

Task<> GameManager::BombCardDiffuseAndMatchAnim(Ref<Card> /*cardMatched*/, int /*Streak*/, Ref<Card> /*matchingCard*/) {
    NotBuiltYet();
    co_return;
}

void GameManager::ReviveBombCard() { NotBuiltYet(); }
