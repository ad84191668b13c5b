#include "game/hud/GameUIManager.h"
#include "game/hud/CoinCounter.h"
#include "game/screens/Popups.h"

// The offer of a VIP pass, which opens from a level's store.

void GameUIManager::ShowMonthlyPassVIPPassPopup() {
    CoinCounter::Instance->CloseCoinInStore();
    Extends::OpenPopup(MonthlyPassVIPPassPopup);
}

void GameUIManager::CloseMonthlyPassVIPPassPopup() {
    CoinCounter::Instance->OnCoinInStore(false);
    if (MonthlyPassVIPPassPopup->IsActive()) Extends::ClosePopup(MonthlyPassVIPPassPopup);
}
