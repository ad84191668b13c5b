#include "game/specials/gem/GemCard.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/board/LevelMapData.h"
#include "game/specials/gem/GemCardSlot.h"

COMPONENT(GemCard);
COMPONENT(GemCardSlot);

void GemCardSlot::FillGemImage(std::string sprite) { Gem->SetSprite(std::move(sprite)); }

static const List<ShieldCard>& Shields() { return LevelMapData::Instance->map.data->GemBlockerCards; }

int GemCard::GetBlockerIndex(int shieldIndex) {
    return Shields().IndexWhere([=](const ShieldCard& shield) { return shield.index == shieldIndex; });
}

static const char* ColorOf(int shieldIndex) { return GemCard::GetBlockerIndex(shieldIndex) == 0 ? "blue" : "green"; }

std::string GemCard::GemSprite(int gemIndex) const {
    return fmt::format("gems/{}_{}_{}", ColorOf(AllocatedShieldIndex), SlotCount(shielType), gemIndex);
}

// ---- A gem ----

std::string GemCard::GemSpriteForGemCard(int shieldIndex) const { return fmt::format("gems/{}", ColorOf(shieldIndex)); }

void GemCard::EnableGemCard() {
    SceneObject& gem = CardGem->Object();
    gem.SetSize(GemSizeForGemCard);
    gem.SetScale(0);
    gem.SetActive(true);
    CardGem->SetSprite(GemSpriteForGemCard(AllocatedShieldIndex));
    ScaleTo(gem, 1, 0.3, Ease::OutBack.With(2)).After(0.15);
    if (const int shield = GetBlockerIndex(AllocatedShieldIndex); shield >= 0)
        shielType = static_cast<ShielType>(Shields()[shield].Value);
}

void GemCard::SetGemSizeForGemBlockCard(bool isGemSpriteChange, int GemIndex) {
    if (isGemSpriteChange)
        CardGem->SetSprite(GemSprite(GemIndex));
    else
        SizeTo(CardGem->Object(), GemSize, 0.4, Ease::OutQuad);
}

void GemCard::SetGemSizeForGemCard(bool isGemSpriteChange) {
    if (isGemSpriteChange)
        CardGem->SetSprite(GemSpriteForGemCard(AllocatedShieldIndex));
    else
        SizeTo(CardGem->Object(), GemSizeForGemCard, 0.3, Ease::Linear);
}

// ---- A shield ----

void GemCard::EnableGemBlocker() {
    if (GemBlocker->IsActive()) return;
    GemSlots = GetShieldBG()->GetAllBelow<GemCardSlot>();
    const int emblem = GetBlockerIndex(AllocatedShieldIndex) == 0 ? 0 : 1;
    for (int i = 0; i < GemForShieldCenter.Count(); i++) GemForShieldCenter[i]->SetActive(i == emblem);
    ShieldAppearAnimation();
}

void GemCard::ShieldAppearAnimation() {
    const Ref<SceneObject> mask = MaskForAnimation, wood = WoodCard->Object(), disc = GetShieldBG();
    GemBlockCardCanvasGroup->SetAlpha(1);
    for (const Ref<SceneObject>& part : {mask, wood}) {
        Stop(part);
        part->SetScale(0);
    }
    mask->SetAngles({});
    disc->SetAngles({0, 0, 230});
    for (const Ref<SceneObject>& one : {FiveShieldBG, ThreeShieldBG}) one->SetActive(one == disc);
    GemBlocker->SetActive(true);

    ScaleTo(mask, 1.2f, 0.3, Ease::OutQuad).After(0.1).With(this).Then([this, mask] {
        GemBlockCardUnlockParticle->SetActive(false);
        ScaleTo(mask, 1, 0.5);
    });
    ScaleTo(wood, 1.3f, 0.3, Ease::OutQuad).Then([wood] { ScaleTo(wood, 1, 0.5); });
    RotateBy(disc, 130, 0.75, Ease::OutCubic);
}

int GemCard::NextGemIndex() const {
    return GemSlots.IndexWhere([](const Ref<GemCardSlot>& slot) { return !slot->IsGemCollected; });
}

void GemCard::UndoGemFromShield() {
    const int slot = NextGemIndex();
    GemSlots[slot]->FillGemImage(fmt::format("gems/empty_{}_{}", SlotCount(shielType), slot));
}
