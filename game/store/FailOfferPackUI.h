#pragma once

#include "engine/outside/Purchases.h"
#include "engine/scene/Component.h"
#include "game/experiments/StorePack.h"

class RewardCell;
class Text;

// The pack that stands beside the question whether to play on. After a moment a tip tells that it comes with five more cards.
class FailOfferPackUI : public Component {
public:
    void Setup(const StorePack& pack, const Purchases::Product* product);
    void OnPurchaseButtonClick();

private:
    void ConfigurePackItems();
    Task<> ShowTooltipAfter(float delay);

    Ref<Text> HeaderText = InScene("HeaderText"), PriceText = InScene("PurchaseButton/Label");
    Ref<SceneObject> DiscountTag = InScene("DiscountTag"), CoinObject = InScene("CoinObject"), Tooltip = InScene("Tooltip");
    Ref<Text> DiscountTagText = InScene("DiscountText"), CoinText = InScene("CoinText");
    Refs<RewardCell> InventorySlots = InScene("InventorySlot");
    StorePack storePack;
    Running tooltipRoutine;
};
