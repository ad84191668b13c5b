#include "game/board/BoardManager.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"

// One card after the other, and a moment for the last one.
static Task<> LockOneByOne(List<int> slots, void (Card::*lock)(), double rest) {
    if (slots.empty()) co_return;
    for (int slot : slots) {
        (*BoardManager::Instance->Initial_Map_Cards[slot].*lock)();
        co_await Seconds(0.1);
    }
    co_await Seconds(rest);
}

Task<> BoardManager::LockCards() {
    Hold busy(IsLockCardAnimating);
    const List<int>& slots = LevelMapData::Instance->map.data->LockedCards;
    // They count before they are seen: the level may be left at any moment.
    for (int slot : slots) {
        Initial_Map_Cards[slot]->Is_CardLocked = true;
        GameStateHelper::UpdateCardInBoard(*Initial_Map_Cards[slot]);
    }
    co_await LockOneByOne(slots, &Card::Lock_Card, 0.8);
}

Task<> BoardManager::BlockerLockCards() {
    Hold busy(IsBlockerLockCardAnimating);
    co_await LockOneByOne(LevelMapData::Instance->map.data->BlockerLockedCards, &Card::BlockerLock_Card, 0.95);
}
