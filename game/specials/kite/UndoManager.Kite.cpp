#include "game/specials/undo/UndoManager.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/Card.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/kite/KiteObject.h"

// The kite flies back; if it was the last of its cloud, the cloud covers its cards again.
void UndoManager::ReturnKite(const KiteBlockerUndoData& taken) {
    if (!taken.Kite || !taken.Cloud) return;
    KiteBlockerManager& kites = *KiteBlockerManager::Instance;
    const KiteData& dealt = taken.Kite->Data;
    kites.Run(kites.KiteFlyingBackAnimation(taken.Kite, {dealt.GetPosition().x, dealt.GetPosition().y, 0}, dealt.Rotation));
    taken.Cloud->KiteObjects.Insert(0, taken.Kite);
    if (kites.KiteBlockersInGame.Contains(taken.Cloud)) return;

    kites.Run(kites.CloudPatchFadeInAnimation(taken.Cloud, 0.3f));
    for (const Ref<Card>& card : taken.Cloud->CardsLeft()) {
        card->Fold_Card();
        card->IsCardUnderCloud = true;
        GameStateHelper::UpdateCardInBoard(*card);
    }
    kites.KiteBlockersInGame.Insert(0, taken.Cloud);
}
