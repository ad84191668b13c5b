#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::EnableColorCard() { NotBuiltYet(); }

Task<> Card::DisableColorCard(Action /*action*/) {
    NotBuiltYet();
    co_return;
}

void Card::RemoveColorCard() { NotBuiltYet(); }

void Card::SetUpColorWildCard(int /*wildType*/) { NotBuiltYet(); }

void Card::RemoveCardAsColorWildCard() { NotBuiltYet(); }

void Card::SetUpTintCard(int /*tintType*/) { NotBuiltYet(); }

void Card::Set_DoubleCard(int /*value*/, int /*cardType*/) { NotBuiltYet(); }

void Card::ResetDoubleCard() { NotBuiltYet(); }

void Card::LogColorWildCardRevealed() { NotBuiltYet(); }
