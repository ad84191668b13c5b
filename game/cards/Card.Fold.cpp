#include "game/cards/Card.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/specials/rope/RopeManager.h"

void Card::Fold_Card() { Run(Fold_Card_Anim(this)); }

void Card::Fold_Determined_Card() {
    // A shield may have broken under this card, and lie on the waste pile.
    for (int slot : Determine_To)
        if (const Ref<Card> below = BoardManager::Instance->Initial_Map_Cards[slot]; below->IsOnTable()) below->Fold_Card();
}

Task<> Card::Fold_Card_Anim(Ref<Card> card) {
    Card& folded = *card;
    folded.isFlipAnim = false;
    if (folded.Is_Folded) co_return;
    folded.Is_Folded = true;
    folded.Card_Img->SetTakesTaps(false);

    if (folded.isColorCard) {
        folded.RemoveColorCard();
        if (folded.Is_PlusCard) folded.RemoveCardAsPlusCard();
        if (folded.Is_WildCard) folded.RemoveCardAsWildCard();
        if (folded.IsColorWildCard) folded.RemoveCardAsColorWildCard();
    }
    if (folded.IsRope && folded.ropeManager && !folded.ropeManager->IsAnyRopeCardIsColorCard())
        folded.ropeManager->Run(folded.ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    if (!folded.isColorCard) folded.Tell(&Special::OnTurnsDown);
    if (folded.isGemCard) folded.DisableGemsCard();
    if (folded.isGemBlockerCard) {
        folded.Is_Revealed = false;  // it lies as it did before, and a gust leaves it alone
        folded.DisableGemsBlockerCard();
    }
    if (folded.isFreezeCard && !folded.isColorCard) {
        folded.DisableFreezeCard();
        BoardManager::Instance->FreezeCardUndo();
    }

    if (!folded.IsAnyWildCard() && !folded.Is_PlusCard) {
        const Ref<SceneObject> visual = folded.Visual();
        const float z = visual->Angles().z;
        co_await RotateTo(visual, Vector3{0, -90, z}, 0.1);
        visual->SetAngles({0, 90, z});
        card->Tell(&Special::OnFaceDown);
        card->ShowBack();
        RotateTo(visual, Vector3{0, 0, z}, 0.1);
    }
    GameStateHelper::UpdateCardInBoard(*card);
}
