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

    if (folded.IsRope && folded.ropeManager && !folded.ropeManager->IsAnyRopeCardIsColorCard())
        folded.ropeManager->Run(folded.ropeManager->ActiveOrDisactive_CurrentRopeCards(0.05f));
    folded.Tell(&Special::OnTurnsDown);
    GameStateHelper::UpdateCardInBoard(folded);

    if (!folded.Is(Unturned)) {
        const Ref<SceneObject> visual = folded.Visual();
        const float z = visual->Angles().z;
        co_await RotateTo(visual, Vector3{0, -90, z}, 0.1);
        visual->SetAngles({0, 90, z});
        card->Tell(&Special::OnFaceDown);
        card->ShowBack();
        RotateTo(visual, Vector3{0, 0, z}, 0.1);
    }
}
