#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::RestoreBallonBasketCard(const BallonBasketCard& /*saved*/) { NotBuiltYet(); }
