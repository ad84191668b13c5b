#include "game/board/BoardManager.h"
#include "engine/motion/Animator.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"

static const List<int>& MirrorSlots() { return LevelMapData::Instance->map.data->MirrorCards; }

void BoardManager::MirrorCards() {
    for (int slot : MirrorSlots()) {
        Card& card = *Initial_Map_Cards[slot];
        card.isMirrorCard = true;
        card.isMirrorCardActivated = false;
        GameStateHelper::UpdateCardInBoard(card);
    }
}

void BoardManager::DrawChangeMirrorCards() {
    if (!MirrorSlots().empty()) Run(ChangeMirrorcardSprite());
}

// The mirrors follow when the new waste card has landed.
Task<> BoardManager::ChangeMirrorcardSprite() {
    co_await Seconds(GameManager::Instance->isDeckCardClick ? 0.4 : 0.7);
    const Ref<Card> waste = GameManager::Instance->Head_Card;
    if (!waste || waste->isFireCard || waste->isWindMillCard || waste->Is_BlankCard) co_return;
    for (int slot : MirrorSlots()) {
        if (!Initial_Map_Cards.Has(slot)) continue;  // a train's next table is being dealt
        Card& card = *Initial_Map_Cards[slot];
        if (!card.isMirrorCard || !card.isMirrorCardActivated || card.isColorCard) continue;
        card.CopyWasteCard();
        card.SetCardSprite(true);
        card.MirrorCardAnimator->Play("MirrorTouchEffectAnim", 0);
    }
}
