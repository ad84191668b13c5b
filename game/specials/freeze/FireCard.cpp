#include "game/specials/freeze/FireCard.h"

#include "game/cards/ThemeManager.h"

void FireCard::Set_Fire_Card(Card& card) {
    Special::On<FireCard>(card);
    card.Object().SetName("Fire");
    card.SetCardSprite(false);
}

std::string FireCard::Face(bool) const { return ThemeManager::Instance->GetCardSprite(5, card->Card_Number()); }
