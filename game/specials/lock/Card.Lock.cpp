#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::Lock_Card() { NotBuiltYet(); }

void Card::CardUnlock() { NotBuiltYet(); }

void Card::LockUnlockParticle(Ref<SceneObject> /*parent*/) { NotBuiltYet(); }

void Card::BlockerLock_Card() { NotBuiltYet(); }

void Card::ChangeBlockerLockCardCount() { NotBuiltYet(); }

void Card::ConertBlockCardIntoLockCard() { NotBuiltYet(); }

Task<> Card::BlockerCardLockAnim() {
    NotBuiltYet();
    co_return;
}

void Card::BlockerCardUnlock() { NotBuiltYet(); }

void Card::LogBlockStreakCardClick() { NotBuiltYet(); }

void Card::LogBlockCardClick() { NotBuiltYet(); }

Task<> Card::LockAnim(Ref<SceneObject> /*border*/, Ref<Image> /*first*/, Ref<Image> /*second*/) {
    NotBuiltYet();
    co_return;
}

Task<> Card::UnlockAnim(Ref<SceneObject> /*border*/, Ref<Image> /*first*/, Ref<Image> /*second*/) {
    NotBuiltYet();
    co_return;
}

Task<> Card::LeafScaleAnim(Ref<SceneObject> /*leaf*/) {
    NotBuiltYet();
    co_return;
}
