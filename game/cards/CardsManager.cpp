#include "game/cards/CardsManager.h"

#include <ranges>

#include "engine/content/Templates.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"

COMPONENT(CardsManager);

void CardsManager::OnCreate() { Instance = this; }

void CardsManager::OnDestroy() {
    for (Ref<Card> card : All_Cards)
        if (card) SceneObject::Destroy(card->Object());
    All_Cards.clear();
}

Ref<Card> CardsManager::GetCard(Ref<SceneObject> parent) { return Templates::Make(Card_Template.Get(), parent)->Get<Card>(); }

Ref<Card> CardsManager::GetReusableCard(Ref<SceneObject> parent) {
    if (All_Cards.empty()) return GetCard(parent ? parent : Initial_Card_Parent);
    Ref<Card> card = All_Cards.front();
    All_Cards.RemoveAt(0);
    if (parent) card->Object().SetParent(parent, false);
    card->Object().SetActive(true);
    return card;
}

void CardsManager::GenerateCard(int count) {
    for (int i = 0; i < count; i++) All_Cards.Add(GetCard(Initial_Card_Parent));
}

Task<> CardsManager::OnUndoDataClear() {
    // The pile goes on changing while its cards come back one by one.
    List<Ref<Card>> hidden;
    for (Ref<Card> card : std::views::reverse(BoardManager::Instance->Current_Cards))
        if (!card->Object().IsActive()) hidden.Add(card);

    for (Ref<Card> card : hidden) {
        if (card->Object().IsActive() || !BoardManager::Instance->Current_Cards.Remove(card)) continue;
        // One that was dealt onto this table still answers for its slot, and must not become a card that undo destroys.
        if (BoardManager::Instance->Initial_Map_Cards.Contains(card)) continue;
        card->Object().SetParent(Initial_Card_Parent);
        co_await NextFrame();
        card->Reset();
        All_Cards.Add(card);
    }
}
