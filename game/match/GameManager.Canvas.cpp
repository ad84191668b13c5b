#include "game/match/GameManager.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "game/board/LevelMapData.h"

// On rope levels the cards keep an order of their own, so that ropes lie between them.
static bool IsRopeLevel() { return LevelMapData::Instance->map.data->IsRopeLevel; }

void GameManager::AddCanvasInWildCard(Ref<SceneObject> card, int SortingOrder) {
    Ref<Canvas> canvas = card->Get<Canvas>();
    if (!canvas) canvas = card->Add<Canvas>();
    canvas->SetLifts(true);
    canvas->SetOrder(SortingOrder);
}

void GameManager::AddCanvasInCard(Ref<SceneObject> card, int SortingOrder) {
    if (IsRopeLevel()) return;
    const Ref<Canvas> canvas = card->Get<Canvas>();  // a tutorial may hold it higher
    AddCanvasInWildCard(card, canvas ? std::max(SortingOrder, canvas->Order()) : SortingOrder);
}

void GameManager::RemoveCanvasFromWildCard(Ref<SceneObject> card) {
    if (Ref<Canvas> canvas = card->Get<Canvas>()) SceneObject::Destroy(*canvas);
}

void GameManager::RemoveCanvasFromCard(Ref<SceneObject> card) {
    if (!IsRopeLevel()) RemoveCanvasFromWildCard(card);
}
