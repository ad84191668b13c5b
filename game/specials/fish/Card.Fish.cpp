#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::SetUpFishCard(FishCardType /*type*/) { NotBuiltYet(); }

void Card::ResetFishCard() { NotBuiltYet(); }

void Card::SpawnUnlockedFishCard() { NotBuiltYet(); }

Task<> Card::RemoiveFishCard() {
    NotBuiltYet();
    co_return;
}
