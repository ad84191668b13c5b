#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::SetWindMill() { NotBuiltYet(); }
