#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::UndoPirate() { NotBuiltYet(); }

Task<> Card::PirateCardActivate(Ref<SceneObject> /*pirate*/) {
    NotBuiltYet();
    co_return;
}

void Card::ActivePirateCard() { NotBuiltYet(); }

Task<> Card::OnPirateLoopComplete() {
    NotBuiltYet();
    co_return;
}

void Card::StartPirate() { NotBuiltYet(); }

void Card::DisablePirateCard() { NotBuiltYet(); }

Task<> Card::CheckPirateTweenStatus() {
    NotBuiltYet();
    co_return;
}
