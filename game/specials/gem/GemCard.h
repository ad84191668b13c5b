#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/cards/ShielType.h"

class FadeGroup;
class GemCardSlot;
class Image;

// The gem on a card, or the shield that waits for gems. The first shield of a level takes blue ones, every other green ones.
class GemCard : public Component {
public:
    ShielType shielType = ShielType::FiveGemShield;
    int AllocatedShieldIndex = 0;  // the slot of the gem's shield, or the shield's own

    static int GetBlockerIndex(int shieldIndex);  // among the shields of the level, or -1
    static int SlotCount(ShielType type) { return type == ShielType::ThreeGemShield ? 3 : 5; }
    std::string GemSprite(int gemIndex) const;  // cut to fit that slot

    // ---- A gem ----

    Ref<Image> CardGem = Maybe("CardGem");
    Setting<Vector2> GemSizeForGemCard{"GemSizeForGemCard", {56, 56}};
    Setting<Vector2> GemSize{"GemSize", {84, 84}};  // in a slot

    void EnableGemCard();
    std::string GemSpriteForGemCard(int shieldIndex) const;
    // On its way it takes first the size and then the shape of where it goes.
    void SetGemSizeForGemBlockCard(bool isGemSpriteChange, int GemIndex);
    void SetGemSizeForGemCard(bool isGemSpriteChange);

    // ---- A shield ----

    Ref<SceneObject> GemBlocker = Maybe("GemBlocker");
    Ref<FadeGroup> GemBlockCardCanvasGroup = Maybe("GemBlocker");
    Ref<Image> WoodCard = Maybe("WoodCard");
    Ref<SceneObject> MaskForAnimation = Maybe("MaskForAnimation");
    Ref<SceneObject> FiveShieldBG = Maybe("FiveShieldBG"), ThreeShieldBG = Maybe("ThreeShieldBG");
    Refs<SceneObject> GemForShieldCenter = Maybe("GemForShieldCenter/*");
    Ref<SceneObject> GemBlockCardUnlockParticle = Maybe("GemBlockCardUnlockParticle");
    List<Ref<GemCardSlot>> GemSlots;  // those in use

    void EnableGemBlocker();
    Ref<SceneObject> GetShieldBG() const { return shielType == ShielType::ThreeGemShield ? ThreeShieldBG : FiveShieldBG; }
    int NextGemIndex() const;  // the first empty slot, or -1
    bool IsAllGemsCollected() const { return NextGemIndex() < 0; }
    void UndoGemFromShield();

private:
    void ShieldAppearAnimation();
};
