#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

Task<> Card::StartFreezeAnimation() {
    NotBuiltYet();
    co_return;
}

void Card::FreezeCurrentCard() { NotBuiltYet(); }

Task<> Card::FreezeCardAnim() {
    NotBuiltYet();
    co_return;
}

void Card::UnFreezeCard(Action /*action*/) { NotBuiltYet(); }

Task<> Card::UnFreezeCardAnim(Action /*action*/) {
    NotBuiltYet();
    co_return;
}

void Card::DisableFreezeCard() { NotBuiltYet(); }
