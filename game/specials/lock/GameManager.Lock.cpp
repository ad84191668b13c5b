#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> GameManager::CardUnlockAnim_WithHeadCard(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}

void GameManager::CheckBlockerLockCard() { NotBuiltYet(); }

void GameManager::BlockOtherCard(Ref<Card> /*blockCard*/) { NotBuiltYet(); }

Task<> GameManager::LockOtherCard(List<Ref<Card>> /*cards*/, Ref<Card> /*blockCard*/) {
    NotBuiltYet();
    co_return;
}
