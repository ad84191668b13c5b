#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/undo/UndoManager.h"

static const Data& Layout() { return *LevelMapData::Instance->map.data; }

static List<Ref<Card>> LyingCards() {
    List<Ref<Card>> cards = BoardManager::Instance->Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive() || !card->IsOnTable(); });
    return cards;
}

void UndoManager::MeasureTableShift() {
    const List<Ref<Card>> cards = LyingCards();
    if (!Layout().IsScrollableLevel)
        tableShift_ = 0;  // an earlier table of a train may have been wide
    else if (!cards.empty())
        tableShift_ = cards[0]->Position.x - cards[0]->Object().Position().x;
}

Vector2 UndoManager::PlaceOnTable(const Card& card) const { return {card.Position.x - tableShift_, card.Position.y}; }

// A card whose slot has scrolled away comes back at the left border, and the table makes room for it.
void UndoManager::ScrollBackFor(Ref<Card> card) {
    if (!Layout().IsScrollableLevel) return;
    card->Scrolled = false;
    const float distance = std::min(ViewArea::Instance->LeftBorder->Position().x - PlaceOnTable(*card).x, tableShift_);
    if (distance < 0.5f) return;
    tableShift_ -= distance;
    Run(ScrollUndoAnim(distance));
}

Task<> UndoManager::ScrollUndoAnim(float distance) {
    ViewArea& view = *ViewArea::Instance;
    for (const Ref<Card>& card : LyingCards()) MoveTo(card, {PlaceOnTable(*card).x, Keep}, 0.5);
    ViewArea::MoveClouds(distance, 0.5);
    co_await Seconds(0.5);
    co_await EndOfFrame();

    ViewArea::CardOnLeft()->MovementIn_X = 0;
    for (const Ref<Card>& card : LyingCards()) view.Update(*card);
    KiteBlockerManager::Instance->IsKiteOutsideOfViewAreaSetter();
    if (view.IsThereAnyCardOutside_ViewArea()) view.ShowBordersAgain();
}
