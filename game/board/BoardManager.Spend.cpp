#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/Specials.h"

// Locks, cloths, fire and the windmill use the waste card up.

Task<> BoardManager::WasteCardAtRest() {
    const auto isOnItsWay = [] {
        const Ref<SceneObject> waste = GameManager::Instance->Head_Card->Object();
        return Unrest::Holds(Unrest::WasteCard) || std::ranges::count(ProcessConfig::Instance->MovingCards, waste) > 0;
    };
    while (isOnItsWay()) co_await NextFrame();
}

void BoardManager::HideShadowOfLastWasteCard() {
    if (std::ranges::count_if(Current_Cards, [](const Ref<Card>& card) { return !card->Is_BlankCard; }) <= 1)
        CurrentCardShadow->SetActive(false);
}

bool BoardManager::ConsumeWasteCard() {
    GameManager& game = *GameManager::Instance;
    HideShadowOfLastWasteCard();
    ProcessHeadCard(game.Head_Card, true);

    const bool isPileEmpty = Current_Cards.empty() || Current_Cards.back()->Is_BlankCard;
    if (isPileEmpty && !Deck_Cards.empty()) {
        Deck_Cards.back()->AutoOpenTalonCard();
        return false;
    }
    if (Current_Cards.empty()) {
        const Ref<Card> blank = CardsManager::Instance->GetCard(Current_Card_Parent);
        blank->Set_Blank_Card();
        ProcessHeadCard(blank, false);
    }
    game.Head_Card = Current_Cards.back();
    Specials::OnWasteCard();
    if (isPileEmpty) Run(CheckDeckCards());
    return true;
}
