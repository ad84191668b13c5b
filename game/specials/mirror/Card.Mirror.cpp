#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::EnableMirrorCard() { NotBuiltYet(); }

void Card::DisableMirrorCard() { NotBuiltYet(); }
