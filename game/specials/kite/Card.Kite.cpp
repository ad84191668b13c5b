#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

Task<> Card::MoveCardMatchingWithKiteAnim() {
    NotBuiltYet();
    co_return;
}

Vector2 Card::KitePlace() const { return NotBuiltYet(); }
