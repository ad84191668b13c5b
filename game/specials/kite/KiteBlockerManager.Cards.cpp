#include "game/specials/kite/KiteBlockerManager.h"

#include <algorithm>

#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/match/AIManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/CloudType.h"
#include "game/specials/kite/KiteObject.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"

void KiteBlockerManager::SetIsCardUnderCloud() {
    for (const CloudPatchData& cloud : LevelMapData::Instance->map.data->CloudPatches) {
        if (!ByName<CloudType>(cloud.CloudForm)) continue;  // it never appears, and nothing would ever free its cards
        for (int slot : cloud.CardIndexes) {
            Card& card = *BoardManager::Instance->Initial_Map_Cards[slot];
            if (!card.Object().IsActive()) continue;
            card.IsCardUnderCloud = card.Is_Folded = true;
            GameStateHelper::UpdateCardInBoard(card);
        }
    }
}

void KiteBlockerManager::FlipCardOnCloudFadeAndSetVariables(Ref<Card> card) {
    card->Flip_Card(true);
    card->DisableCard();  // until the cloud has faded and the card shows its face
    card->IsCardUnderCloud = false;
    GameStateHelper::UpdateCardInBoard(*card);
}

// ---- When nothing else is left to play, the kites go by themselves ----

static bool HasOpenCard() {
    return std::ranges::any_of(BoardManager::Instance->Map_Cards,
                               [](const Ref<Card>& card) { return AIManager::IsOpen(*card) && !card->Is(Shut); });
}

static List<bool> WhatHoldsTheBoard() {
    const ProcessConfig& process = *ProcessConfig::Instance;
    return {Unrest::Holds(Unrest::Buttons), StreakRewardManager::Instance->IsStreakAnimRunning, Fish::IsFishCardAnimation,
            !process.MovingCards.empty(), Locks::IsTrapCardAnimRunning};
}

// A key that looks for its door may uncover a card, and tied ones count as held until their rope has come.
static bool MayOneOpenByItself() { return Fish::IsWaitingForLockAndKey || RopeManager::IsLoading; }

Task<> KiteBlockerManager::LeaveEmptyBoard() {
    if (IsKiteBlockersFadeOffOnBoardEmptyAnimRunning || KiteBlockersInGame.empty() || HasOpenCard()) co_return;
    const Unrest::Work leaving(IsKiteBlockersFadeOffOnBoardEmptyAnimRunning);
    const auto isHeld = [] { return MayOneOpenByItself() || WhatHoldsTheBoard().Contains(true); };
    co_await LevelEvents::WaitWhile(isHeld, 8, [](const std::string& waited) {
        std::string flags;
        for (const bool flag : WhatHoldsTheBoard()) flags += flag ? "True" : "False";
        LevelEvents::LogTrouble("AllKiteBlockersFlyOffWhenBoardIsEmpty", "checking for open cards to do all kite fly off", waited,
                                {}, flags);
    });
    if (HasOpenCard()) co_return;  // what was moving has turned one up

    for (const Ref<CloudPatchObject>& cloud : List(KiteBlockersInGame)) {
        if (cloud->KiteObjects.empty()) Release(cloud, nullptr);
        for (const Ref<KiteObject>& kite : List(cloud->KiteObjects))
            if (!kite->IsKiteOutsideOfViewArea) Release(cloud, kite);
    }
    UndoManager::Instance->Clear_UndoData();
}
