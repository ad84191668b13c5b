#include "game/specials/rope/RopeManager.h"

#include <algorithm>

#include "engine/motion/Line.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/match/GameManager.h"
#include "game/specials/rope/Ropes.h"

COMPONENT(RopeManager);

Task<> RopeManager::LoadRope() try {
    const Unrest::Work loading(IsLoading);
    co_await Seconds(0.2);
    IsCardUp = true;
    for (const Ref<Card>& card : Cards_script) {
        card->OnCardFlipped.Add(this, &RopeManager::HandleCardFlipped);
        RopePos.Add(card->PosRect);
    }
    RopeBridge_Start();
    IndexOf_Card_Rope_Dot();
    if (IsAnyRopeCardIsColorCard())
        OnOffRope_Dot(false);
    else
        Run(ActiveOrDisactive_CurrentRopeCards(0.5f));
} catch (...) {
    IsCardUp = false;
    AnalyticsSDK::LogException("LoadRope");
    for (const Ref<Card>& card : Cards_script)
        if (card) card->IsRope = false;
}

bool RopeManager::IsAnyRopeCardIsColorCard() const {
    return std::ranges::any_of(Cards_script, [](const Ref<Card>& card) { return card->Is(Draped); });
}

// ---- Whether the pair may move ----

Task<> RopeManager::ActiveOrDisactive_CurrentRopeCards(float DelayInShowRope) {
    IsCardMove =
        std::ranges::all_of(Cards_script, [](const Ref<Card>& card) { return !card->Is_Folded && !card->IsOutsideOfViewArea; });
    // Hints must agree with the rule at once; only the look may wait.
    for (const Ref<Card>& card : Cards_script) card->IsRopeCardOfMove = !IsCardMove;
    co_await Seconds(DelayInShowRope);

    SetCardFadingAndInteractable(false, IsCardMove);
    for (const Ref<Card>& card : Cards_script) {
        card->PosRect->Get<Image>()->SetSprite(IsCardMove ? "rope/knot_free" : "rope/knot_held");
        card->SetRedAndGreenDot();
    }
    lineRenderer->SetEnabled(true);
}

void RopeManager::SetCardFadingAndInteractable(bool /*fadeIn*/, bool interactable) {
    constexpr float grey = 192 / 255.0f;
    for (const Ref<Card>& card : Cards_script) {
        const bool isHeld = !interactable && !card->Is_Folded;
        card->Visual()->Get<FadeGroup>()->SetInteractable(!isHeld);
        if (card->IsOutsideOfViewArea) continue;  // it has a tint of its own
        Stop(card->Card_Img);
        card->Card_Img->SetColor(isHeld ? Color{grey, grey, grey, 1} : Color::White);
    }
}

// ---- The pair moves ----

void RopeManager::MarkCardAsSecondMove(Ref<Card> card) {
    for (const Ref<Card>& tied : Cards_script)
        if (tied != card) tied->IsSecondCardMove = true;
}

void RopeManager::HandleCardFlipped(Ref<SceneObject> landed) { AfterAnimationCompleteSetData(landed); }

void RopeManager::AfterAnimationCompleteSetData(Ref<SceneObject> landed) {
    if (TotalCardFlipped == 0) {
        TotalCardFlipped = 1;
        const Ref<Card> first = landed->Get<Card>();
        MarkCardAsSecondMove(first);
        GameManager::Instance->Check_Card(Cards_script[Cards_script[0] == first ? 1 : 0], true);
        return;
    }
    TotalCardFlipped = 0;
    for (const Ref<Card>& card : Cards_script) {
        card->IsSecondCardMove = false;
        card->RemoveCanvasInCard();
    }
    OnOffRope_Dot(false);
    EndMove();
}

void RopeManager::EndMove() {
    for (const Ref<Card>& card : Cards_script) card->ropeMove.reset();
}

void RopeManager::ChangeRopeCard(Ref<Card> card, Ref<SceneObject> posRect) { RopePos[Cards_script.IndexOf(card)] = posRect; }

void RopeManager::OnOffRope_Dot(bool IsOn) try {
    for (const Ref<Card>& card : Cards_script) card->ShowRope(IsOn);
    lineRenderer->SetEnabled(IsOn);
} catch (...) {
    AnalyticsSDK::LogException("OnOffRope_Dot");
}

void RopeManager::DestoryRop() {
    for (const Ref<Card>& card : Cards_script)
        if (card && card->ropeManager.Get() == this) card->Untie();
    Ropes::Instance->RopeDateList.Remove(this);
    SceneObject::Destroy(Object());
}
