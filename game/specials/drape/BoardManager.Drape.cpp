#include "game/board/BoardManager.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/specials/pluscards/Plus.h"

static const Data& Layout() { return *LevelMapData::Instance->map.data; }

void BoardManager::ColorCards() {
    for (const ColorCard& cloth : Layout().ColorCards) {
        Card& card = *Initial_Map_Cards[cloth.index];
        card.isColorCard = true;
        card.colorCardType = static_cast<ColorCardTypes>(cloth.Value);
        GameStateHelper::UpdateCardInBoard(card);
    }
}

void BoardManager::TintCards() {
    for (const TintCard& tint : Layout().TintCards) Initial_Map_Cards[tint.index]->SetUpTintCard(tint.Value);
}

bool BoardManager::isCardIsColorCard(int index) const {
    return Layout().ColorCards.Find([index](const ColorCard& cloth) { return cloth.index == index; });
}

void BoardManager::SetUpWhatLiesUnderCloth(Card& card) {
    const int slot = card.Card_Index;
    if (const auto* plus = Layout().PlusCards.Find([slot](const PlusCard& one) { return one.index == slot; }))
        Plus::Set_Card_As_Plus_Card(card, plus->Value);
    if (Layout().WildCards.Contains(slot)) card.Set_Wild_Card();
    if (const auto* wild = Layout().ColorWildCards.Find([slot](const ColorWildCard& one) { return one.index == slot; }))
        card.SetUpColorWildCard(wild->Value);
}
