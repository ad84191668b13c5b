#include "game/specials/scroll/ViewArea.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/hud/GameUIManager.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"

float ViewArea::EdgeFor(const Card& card) {
    return card.Has_DoubleValue ? GameUIManager::DoubleValueClamp_x : GameUIManager::Clamp_x;
}

bool ViewArea::Update(Card& card) {
    const bool isOutside = card.Object().Position().x >= EdgeFor(card);
    const bool hasChanged = std::exchange(card.IsOutsideOfViewArea, isOutside) != isOutside;
    if (!isOutside && !hasChanged) return false;  // it may be grey for a rope's sake

    const Color tint = isOutside ? BoardManager::Instance->OutsideOfViewAreaCardColor.Get() : Color::White;
    card.ChangeColor(tint);
    if (hasChanged && card.IsRope && card.CanFlip() && !card.ropeManager->IsAnyRopeCardIsColorCard())
        card.ropeManager->Run(card.ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    return hasChanged;
}

void ViewArea::MoveClouds(float by, double seconds) {
    if (!LevelMapData::Instance->map.data->IsKiteBlockerLevel) return;
    // From where they are now, as the cards do: this takes the place of a scroll that is still under way.
    const Ref<SceneObject> clouds = KiteBlockerManager::Instance->KiteBlockersParentInBoard;
    MoveTo(clouds, {clouds->Position().x + by, Keep}, seconds);
}
