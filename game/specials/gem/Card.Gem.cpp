#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::EnableGemsCard() { NotBuiltYet(); }

void Card::EnableGemsBlockerCard() { NotBuiltYet(); }

void Card::DisableGemsCard() { NotBuiltYet(); }

void Card::DisableGemsBlockerCard() { NotBuiltYet(); }

void Card::ResetGemCard() {
    isGemCard = isGemBlockerCard = false;
    shieldType = ShielType::FiveGemShield;
    gemCard = nullptr;
}
