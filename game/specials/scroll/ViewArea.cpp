#include "game/specials/scroll/ViewArea.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/cards/Special.h"
#include "game/match/GameManager.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"

COMPONENT(ViewArea);

// ---- What is in view ----

void ViewArea::SetUp(bool isWide) {
    if (isWide) {
        SetScrollableClamp();
        StartArrowsAnimation();
    }
    for (const Ref<SceneObject>& border : {LeftBorder, RightBorder}) border->SetActive(isWide);
}

// Cards further right than this are out of view. Those with two ranks are larger.
void ViewArea::SetScrollableClamp() {
    float card = Templates::Find(CardsManager::Instance->Card_Template.Get())->Size().x;
    Clamp_x = RightBorder->Position().x - card / 1.5f + 30;
    DoubleValueClamp_x = Clamp_x - 0.175f * card;
    // They have faded if an earlier table of a train was wide too.
    for (const Ref<SceneObject>& border : {LeftBorder, RightBorder}) border->Get<FadeGroup>()->SetAlpha(1);
}

float ViewArea::EdgeFor(const Card& card) const { return card.Has_DoubleValue ? DoubleValueClamp_x : Clamp_x; }

bool ViewArea::Update(Card& card) const {
    const bool isOutside = card.Object().Position().x >= EdgeFor(card);
    const bool hasChanged = std::exchange(card.IsOutsideOfViewArea, isOutside) != isOutside;
    if (!isOutside && !hasChanged) return false;  // it may be grey for a rope's sake

    const Color tint = isOutside ? OutsideOfViewAreaCardColor.Get() : Color::White;
    card.ChangeColor(tint);
    if (hasChanged && card.IsRope && card.CanFlip() && !card.ropeManager->IsAnyRopeCardIsColorCard())
        card.ropeManager->Run(card.ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    return hasChanged;
}

bool ViewArea::IsThereAnyCardOutside_ViewArea() {
    return std::ranges::any_of(BoardManager::Instance->Map_Cards,
                               [](const Ref<Card>& card) { return card->IsOutsideOfViewArea && card->Object().IsActive(); });
}

Ref<Card> ViewArea::CardOnLeft() {
    List<Ref<Card>> cards = BoardManager::Instance->Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive(); });
    // By their slots: while the table scrolls, a card that shakes may be ahead of the others.
    const auto place = [](const Ref<Card>& card) { return std::pair(card->Position.x, -card->Position.y); };
    return cards.empty() ? nullptr : *std::ranges::min_element(cards, {}, place);
}

// ---- The borders, the hint that there is more to come ----

void ViewArea::StartArrowsAnimation() { LeftBorder->Get<Animator>()->Reset(); }

void ViewArea::HideBorders() {
    for (const Ref<SceneObject>& border : {LeftBorder, RightBorder})
        FadeTo(border->Get<FadeGroup>(), 0, 0.25).Then([border] { border->SetActive(false); });
}

void ViewArea::ShowBordersAgain() {
    if (LeftBorder->IsActive()) return;
    for (const Ref<SceneObject>& border : {LeftBorder, RightBorder}) {
        border->SetActive(true);
        FadeTo(border->Get<FadeGroup>(), 1, 0.25);
    }
    StartArrowsAnimation();
}

// ---- The table moves on ----

void ViewArea::ScrollToLeftmostCard(Ref<Card> played) {
    if (!LevelMapData::Instance->map.data->IsScrollableLevel || !IsThereAnyCardOutside_ViewArea()) return;
    Ref<Card> leftmost = CardOnLeft();
    float distance = std::abs(LeftBorder->Position().x - leftmost->Object().Position().x);
    if (distance < 0.01f) return;
    if (played) played->Scrolled = true;
    leftmost->MovementIn_X = distance;
    Run(ScrollAnim(distance));
}

Task<> ViewArea::ScrollAnim(float distance) {
    BoardManager& board = *BoardManager::Instance;
    std::optional<Unrest::Work> scrolling(IsLevelScrolling);
    board.Is_Card_Draw = true;

    double seconds = GameManager::IsResuming() ? 0 : 0.5;
    List<Ref<Card>> cards = board.Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive(); });
    // By their slots: one that shakes may be ahead of the others.
    const Card& left = *CardOnLeft();
    const float shift = left.Position.x - left.Object().Position().x + distance;
    for (const Ref<Card>& card : cards) MoveTo(card, {card->Position.x - shift, Keep}, seconds);
    MoveClouds(-distance, seconds);
    co_await Seconds(seconds);
    KiteBlockerManager::Instance->IsKiteOutsideOfViewAreaSetter();

    for (const Ref<Card>& card : cards)
        if (card && card->IsOutsideOfViewArea && Update(*card)) card->Tell(&Special::OnInView);
    if (!IsThereAnyCardOutside_ViewArea()) HideBorders();
    co_await Seconds(0.25);
    scrolling.reset();  // a quick player may have begun the next one
    board.EnablePlaying();
}

void ViewArea::MoveClouds(float by, double seconds) {
    if (!LevelMapData::Instance->map.data->IsKiteBlockerLevel) return;
    // From where they are now, as the cards do: this takes the place of a scroll that is still under way.
    const Ref<SceneObject> clouds = KiteBlockerManager::Instance->KiteBlockersParentInBoard;
    MoveTo(clouds, {clouds->Position().x + by, Keep}, seconds);
}
