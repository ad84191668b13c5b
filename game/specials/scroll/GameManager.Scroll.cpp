#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"

static void ShowInView(Card& card, bool isInView) {
    const Color tint = isInView ? Color::White : BoardManager::Instance->OutsideOfViewAreaCardColor.Get();
    card.ChangeColor(tint);
    if (card.BombImage) card.BombImage->SetColor(tint);
    if (card.BombParticle) card.BombParticle->SetActive(isInView);
}

// What a card does when it comes into view.
static void Arrive(Ref<Card> card) {
    card->IsOutsideOfViewArea = false;
    ShowInView(*card, true);
    if (card->Bomb && card->Bomb->IsActive()) card->StartBombCard();
    if (card->PirateCard && card->PirateCard->IsActive()) card->StartPirate();
    if (!card->CanFlip() || card->IsCardUnderCloud) return;
    if (card->Is_PlusCard && !card->isColorCard) card->Flip_Card(false);
    if (card->isFishCard) GameManager::Instance->CheckFishCard(card, false);
    if (card->IsRope && !card->ropeManager->IsAnyRopeCardIsColorCard())
        card->ropeManager->Run(card->ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
}

// The hint at a side that there is more to come.
static void HideBorder(const Ref<SceneObject>& border) {
    if (!border) return;
    auto hide = [border] { border->SetActive(false); };
    if (Ref<FadeGroup> group = border->Get<FadeGroup>())
        FadeTo(group, 0, 0.25).Then(hide);
    else
        hide();
}

void GameManager::ScrollToLeftmostCard(Ref<Card> played) {
    const BoardManager& board = *BoardManager::Instance;
    if (!LevelMapData::Instance->map.data->IsScrollableLevel || !board.IsThereAnyCardOutside_ViewArea()) return;
    Ref<Card> leftmost = board.CardOnLeft();
    float distance = std::abs(GameUIManager::Instance->LeftBorder->Position().x - leftmost->Object().Position().x);
    if (distance == 0) return;
    if (played) played->Scrolled = true;
    leftmost->MovementIn_X = distance;
    Run(ScrollAnim(distance));
}

Task<> GameManager::ScrollAnim(float distance) {
    BoardManager& board = *BoardManager::Instance;
    GameUIManager& screen = *GameUIManager::Instance;
    ProcessConfig::Instance->IsAnimationPlaying = true;
    IsLevelScrolling = true;
    board.Is_Card_Draw = true;

    double seconds = IsResuming() ? 0 : 0.5;
    List<Ref<Card>> cards = board.Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive(); });
    for (const Ref<Card>& card : cards) MoveTo(card, {card->Object().Position().x - distance, Keep}, seconds);
    bool isKiteLevel = LevelMapData::Instance->map.data->IsKiteBlockerLevel;
    if (isKiteLevel && KiteBlockerManager::Instance->KiteBlockersParentInBoard)
        MoveBy(KiteBlockerManager::Instance->KiteBlockersParentInBoard, {-distance, 0, 0}, seconds);
    co_await Seconds(seconds);
    if (isKiteLevel) KiteBlockerManager::Instance->IsKiteOutsideOfViewAreaSetter();

    for (const Ref<Card>& card : cards) {
        if (!card || !card->IsOutsideOfViewArea) continue;
        float edge = card->Has_DoubleValue ? screen.DoubleValueClamp_x : screen.Clamp_x;
        if (card->Object().Position().x < edge) {
            Arrive(card);
        } else {
            ShowInView(*card, false);
        }
    }
    if (!board.IsThereAnyCardOutside_ViewArea())
        for (const Ref<SceneObject>& border : {screen.LeftBorder, screen.RightBorder}) HideBorder(border);
    co_await Seconds(0.25);
    IsLevelScrolling = false;
    board.EnablePlaying();
}
