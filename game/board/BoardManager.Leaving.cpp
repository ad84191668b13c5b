#include "game/board/BoardManager.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/Card.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/train/TrainLevel.h"

void BoardManager::TakeOffTable(Ref<Card> card, Ref<SceneObject> parent) {
    Map_Cards.Remove(card);
    GameStateHelper::RemoveBoardCard(*card);
    TrainLevel::Instance->CollectTrainTrack(card);
    if (parent) card->Object().SetParent(parent);
}

static Task<> ScrollOnceTheTableStands() {
    while (ViewArea::IsLevelScrolling) co_await NextFrame();
    ViewArea::Instance->ScrollToLeftmostCard();
}

void BoardManager::SettleTable() {
    Run(ScrollOnceTheTableStands());
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();  // also those that come into view only now
    // A plus card on its way to the talon looks for itself when it is there.
    if (!Plus::IsPlusCardAnimating) CheckIfAllMapCardsCompleted();
}
