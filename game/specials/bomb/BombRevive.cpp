#include "game/specials/bomb/BombRevive.h"

#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/screens/StackManager.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"

namespace BombRevive {

int OwnedUndos() { return ServerDataConfig::UndoData()->Counts; }
int OwnedWildCards() { return ServerDataConfig::WildCardData()->Counts; }
bool IsOwned() { return OwnedUndos() >= 1 && OwnedWildCards() >= 1; }

int Price() {
    return (OwnedUndos() < 1 ? ZovoraziUndo::CurrentCost() : 0) + (OwnedWildCards() < 1 ? ZovoraziWildCard::CurrentCost() : 0);
}

static void TryAgain(const Offer& offer) {
    if (IsOwned())
        offer.Continue();
    else if (ServerDataConfig::TotalCoins() >= Price())
        offer.PlayOn();
    else if (StackExtension::IsNullable())
        offer.Reopen();
    else
        StoreConfig::CanRemoveStoreListener = false;
}

static void GoShopping(const Offer& offer) {
    if (!StoreUI::Instance) {
        LevelEvents::LogTrouble("OpenCoinPostBombBlast", "StoreUI.Instance is null");
        return TryAgain(offer);
    }
    Bombs::Instance->IsBombAnimationRunning = false;
    StoreUI::Instance->StoreEvents.Clear();
    StoreUI::Instance->StoreEvents.Add(GameManager::Instance.Get(), [offer] {
        if (Bombs::Instance->isEligibleForRevive) TryAgain(offer);
    });
    GameManager::HideHints();
    StoreUI::Instance->OnPurchaseButtonClick();
}

void PayAndRevive(const Offer& offer) {
    const int price = Price();
    if (ServerDataConfig::TotalCoins() < price) return offer.Close([offer] { GoShopping(offer); });
    if (OwnedWildCards() < 1) ++ServerDataConfig::WildCardData()->Counts;
    if (OwnedUndos() < 1) ++ServerDataConfig::UndoData()->Counts;
    PlayingScore::Instance->DeductCoins(price);
    offer.Close([] { Bombs::Instance->ReviveBombCard(); });
}

}
