#include <cmath>
#include <optional>

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/scroll/ViewArea.h"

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
    if (distance < 0.01f) return;
    if (played) played->Scrolled = true;
    leftmost->MovementIn_X = distance;
    Run(ScrollAnim(distance));
}

Task<> GameManager::ScrollAnim(float distance) {
    BoardManager& board = *BoardManager::Instance;
    GameUIManager& screen = *GameUIManager::Instance;
    std::optional<Unrest::Work> scrolling(IsLevelScrolling);
    ProcessConfig::Instance->IsAnimationPlaying = board.Is_Card_Draw = true;

    double seconds = IsResuming() ? 0 : 0.5;
    List<Ref<Card>> cards = board.Map_Cards;
    cards.RemoveWhere([](const Ref<Card>& card) { return !card->Object().IsActive(); });
    // By their slots: one that shakes may be ahead of the others.
    const Card& left = *board.CardOnLeft();
    const float shift = left.Position.x - left.Object().Position().x + distance;
    for (const Ref<Card>& card : cards) MoveTo(card, {card->Position.x - shift, Keep}, seconds);
    ViewArea::MoveClouds(-distance, seconds);
    co_await Seconds(seconds);
    KiteBlockerManager::Instance->IsKiteOutsideOfViewAreaSetter();

    for (const Ref<Card>& card : cards)
        if (card && card->IsOutsideOfViewArea && ViewArea::Update(*card)) card->Tell(&Special::OnInView);
    if (!board.IsThereAnyCardOutside_ViewArea())
        for (const Ref<SceneObject>& border : {screen.LeftBorder, screen.RightBorder}) HideBorder(border);
    co_await Seconds(0.25);
    scrolling.reset();  // a quick player may have begun the next one
    board.EnablePlaying();
}
