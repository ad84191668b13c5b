#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

void Card::SetIncrementalCardData(int /*value*/) { NotBuiltYet(); }

void Card::ResetIncrementalCardData() { NotBuiltYet(); }

void Card::ShowArrow() { NotBuiltYet(); }

Task<> Card::ArrowAnim() {
    NotBuiltYet();
    co_return;
}

void Card::ChangeCardValue(int /*influencer*/) { NotBuiltYet(); }
