#include "game/cards/Card.h"
#include "engine/content/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/foundation/constants/Layers.h"
#include "game/specials/rope/RopeManager.h"

// ---- A tied card ----

void Card::TieTo(Ref<RopeManager> rope) {
    IsRope = true;
    IsRopeCardOfMove = !rope->IsAnyRopeCardIsColorCard();  // held until the rope has looked at both
    ropeManager = rope;
    if (PosRect) return;
    PosRect = Templates::Make("Specials/RopeBand", Object())->Find("PosRect");
    if (!Visual()->Get<FadeGroup>()) Visual()->Add<FadeGroup>();  // keeps taps off while the other card isn't open
}

void Card::Untie() {
    IsRope = IsSecondCardMove = IsRopeCardOfMove = isRopeButJointcardisColorCard = false;
    ropeManager = nullptr;
    ropeMove.reset();
    IndexOfCardLayer = 1;
    OnCardFlipped.Clear();
    SceneObject::Destroy(PosRect->Parent());
    Visual()->Get<FadeGroup>()->SetInteractable(true);
    if (!IsOutsideOfViewArea) Card_Img->SetColor(Color::White);
}

void Card::ShowRope(bool isShown) { PosRect->Parent()->SetActive(isShown); }

void Card::SetRedAndGreenDot() {
    if (!IsRope) return;
    PosRect->SetPosition({});
    ShowRope(true);
}

Task<> Card::FlipAnimationDone_CheckIsRopeCard() {
    const auto isTied = [this] { return IsRope && !OnCardFlipped.IsEmpty(); };
    GameStateManager::Clone before;  // a pair is played whole
    if (!isTied() || IsSecondCardMove) before.Drop();
    co_await Seconds(isTied() ? 0.7 : 1);
    if (isTied())
        OnCardFlipped(Object());
    else if (!IsOnTable())  // an undo may have brought it back, and given it its order again
        RemoveCanvasInCard();
}

// ---- On a rope level every card has an order of its own, so that ropes can lie between them ----

static bool IsRopeLevel() { return LevelMapData::Instance && LevelMapData::Instance->map.data->IsRopeLevel; }

static void Put(Card& card, const char* layer, int order) {
    if (!IsRopeLevel()) return;
    card.AddCanvasInCard();
    card.Get<Canvas>()->SetLayer(layer);
    card.Get<Canvas>()->SetOrder(order);
}

void Card::AddCanvasInCard() {
    if (IsRopeLevel() && !Get<Canvas>()) Object().Add<Canvas>()->SetLayer(Constants::Layers::CARD_LAYER);
}

void Card::Set_IndexOf_Card(std::optional<int> sortingOrder) {
    Put(*this, Constants::Layers::CARD_LAYER, sortingOrder.value_or(Card_Index));
}

void Card::Set_Moving_CardIndex() { Put(*this, Constants::Layers::UI, RopCard_HighestIndex::HighestIndex + 1); }

void Card::RemoveCanvasInCard() {
    if (const Ref<Canvas> canvas = Get<Canvas>(); canvas && IsRopeLevel()) SceneObject::Destroy(*canvas);
}
