#include "game/cards/Card.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/specials/gem/GemCard.h"

void Card::SetUpGemCard(int shieldIndex) {
    isGemCard = true;
    gemCard = Templates::Make("Specials/Gem", Visual())->Get<GemCard>();
    gemCard->AllocatedShieldIndex = shieldIndex;
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::SetUpShield(ShielType type) {
    isGemBlockerCard = true;
    gemCard = Templates::Make("Specials/Shield", Object())->Get<GemCard>();
    gemCard->IsBlocker = true;
    gemCard->shielType = shieldType = type;
    gemCard->AllocatedShieldIndex = Card_Index;
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::EnableGemsCard() {
    gemCard->Object().SetActive(true);
    gemCard->EnableGemCard();
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::EnableGemsBlockerCard() {
    gemCard->Object().SetActive(true);
    gemCard->EnableGemBlocker();
    if (isGemBlockerCard) HideCard();
}

void Card::DisableGemsCard() {
    gemCard->DisableGemCard();
    gemCard->Object().SetActive(false);
}

// A shield that holds stays in sight when it is covered again: there is no card back behind it, and its gems need it.
void Card::DisableGemsBlockerCard() {
    if (!IsGemBlocker()) DisableGemsCard();
}

void Card::ResetGemCard() {
    isGemCard = isGemBlockerCard = false;
    shieldType = ShielType::FiveGemShield;
    if (!gemCard) return;
    // A gem that went into its shield stays there.
    if (gemCard->CardGem && gemCard->CardGem->Object().IsBelow(Object())) SceneObject::Destroy(gemCard->CardGem->Object());
    SceneObject::Destroy(gemCard->Object());
}
