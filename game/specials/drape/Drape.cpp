#include "game/specials/drape/Drape.h"

#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/specials/Specials.h"
#include "game/specials/drape/ColorCardHandler.h"
#include "game/specials/drape/Drapes.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/rope/RopeManager.h"

void Drape::EnableColorCard() {
    Specials::DealShown(*card);
    if (colorcard) SceneObject::Destroy(colorcard->Object());
    colorcard = card->Wear("Specials/Drape")->Get<ColorCardHandler>();
    colorcard->cardType = static_cast<int>(colorCardType) - 1;
    colorcard->Object().SetActive(true);
}

void Drape::RemoveColorCard() {
    if (colorcard) SceneObject::Destroy(colorcard->Object());
    if (const Ref<Plus> plus = card->Get<Plus>()) plus->RemoveCardAsPlusCard();
    if (card->Is_WildCard) card->RemoveCardAsWildCard();
    if (card->IsColorWildCard) card->RemoveCardAsColorWildCard();
}

bool Drape::TakesTap() {
    GameManager& game = *GameManager::Instance;
    Drapes& all = *Drapes::Instance;
    if (game.IsMoveBeingApplied || RopeManager::IsRopeAnimationWork) return true;
    if (!AIManager::LiftsCloth(*game.Head_Card, colorCardType))
        game.Refuse(card);
    else if (!Drapes::IsColorCardAnimationRunning)
        all.Run(all.On_Color_Card_Match(card));
    return true;
}

Task<> Drape::DisableColorCard(Ref<Card> card, std::function<void()> action) {
    const Ref<ColorCardHandler> cloth = card->Get<Drape>()->colorcard;
    cloth->DisableColorCard();
    co_await Seconds(0.1);
    card->Get<Drape>()->TakeOff();
    action();
    co_await Seconds(0.7);
    if (cloth) SceneObject::Destroy(cloth->Object());
}
