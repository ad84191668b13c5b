#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::Set_BombCard() { NotBuiltYet(); }

void Card::Set_BombCard2(int /*maxMoves*/) { NotBuiltYet(); }

void Card::ResetBombCard() { NotBuiltYet(); }

void Card::BombAnim() { NotBuiltYet(); }

Task<> Card::BombActiveAnim(Ref<SceneObject> /*object*/) {
    NotBuiltYet();
    co_return;
}

void Card::StartBombCard() { NotBuiltYet(); }

Task<> Card::BombTextChangeAnim(bool /*IsDecrement*/) {
    NotBuiltYet();
    co_return;
}
