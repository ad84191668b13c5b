#include "game/cards/Card.h"
#include "engine/motion/Animator.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/match/GameManager.h"

void Card::EnableMirrorCard() {
    SceneObject::Destroy(MirrorCard);
    MirrorCard = Wear("Specials/Mirror");
    MirrorCardAnimator = MirrorCard->Get<Animator>();
    isMirrorCardActivated = true;
    isMirrorFixed = false;
    CopyWasteCard();
    BoardManager::Instance->DrawChangeMirrorCards();
}

void Card::CopyWasteCard() {
    if (const Ref<Card>& waste = GameManager::Instance->Head_Card; !waste->Is_BlankCard) {
        Card_Type = waste->Card_Type;
        Is_WildCard = waste->Is_WildCard;
        IsColorWildCard = waste->IsColorWildCard;
        wildCardType = waste->wildCardType;
        SetCard_Number(waste->Card_Number());
    }
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::DisableMirrorCard() {
    if (MirrorCardAnimator) MirrorCardAnimator->Play("MirrorDisappers");
    isMirrorCardActivated = false;
    // It was wild only in the glass; wild cards would never turn face down or up again.
    if (IsAnyWildCard()) {
        Is_WildCard = IsColorWildCard = false;
        wildCardType = WildCardType::Regular;
        Card_Type = 0;
        SetCard_Number(1);
    }
    GameStateHelper::UpdateCardInBoard(*this);
}
