#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::SetRedAndGreenDot() { NotBuiltYet(); }

void Card::AddCanvasInCard() { NotBuiltYet(); }

void Card::Set_IndexOf_Card(std::optional<int> /*sortingOrder*/) { NotBuiltYet(); }

void Card::Set_Moving_CardIndex() { NotBuiltYet(); }

void Card::RemoveCanvasInCard() { NotBuiltYet(); }

Task<> Card::FlipAnimationDone_CheckIsRopeCard() {
    NotBuiltYet();
    co_return;
}
