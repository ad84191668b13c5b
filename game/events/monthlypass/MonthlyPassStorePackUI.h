#pragma once

#include "game/store/StorePackUI.h"

// The tile of a pass in the store. It buys nothing itself, but opens the offer.
class MonthlyPassStorePackUI : public Component {
public:
    void Setup(const StorePack& pack, const Purchases::Product* product, PackType type);
    void SetTheme();
    void OnPurchaseButtonClick();

    StorePack storePack;
    PackType packType = PackType::Anchor;

private:
    void OnEnable() override { SetTheme(); }
    bool IsXL() const;

    Ref<Text> PriceText = InScene("PurchaseButton/Label");
};
