#pragma once

#include "engine/outside/Purchases.h"
#include "engine/scene/Component.h"
#include "game/experiments/StorePack.h"

class Image;
class Text;

ENUM(PackType, Anchor, Vozud, Normal)

// The tile of one pack in the store: its first item large, up to six more in two rows, a tag and the price. A template may do
// without any of them but the first item and the price.
class StorePackUI : public Component {
public:
    void Setup(const StorePack& pack, const Purchases::Product* product, PackType type);
    void ShowTag(bool isShown);
    void OnPurchaseButtonClick();

    // Pressing a price, on a tile or elsewhere: the processing view comes at once, and the purchase begins a moment later.
    static void BeginPurchase(const StorePack& pack);
    static Task<> PurchasePack(StorePack pack);

    StorePack storePack;
    PackType packType = PackType::Normal;

private:
    void ConfigureHero();
    void ConfigureThirdRow();
    void FillSlots(const SceneObject& row, int firstItem, bool sharesTime) const;
    std::string GetCountText(int index) const;

    Ref<SceneObject> PopularTag = Maybe("PopularTag");
    Ref<Text> TitleText = Maybe("TitleText");
    Ref<Image> CoinsImage = InScene("CoinsImage");
    Ref<Text> CoinsCount = InScene("CoinsCount");
    Ref<SceneObject> NoAdsSign = Maybe("NoAdsSign");      // with its name above it, in place of a picture
    Ref<SceneObject> TopRowPanel = Maybe("TopRowPanel");  // a picture of its own for coins, in place of theirs
    Ref<SceneObject> SecondRowItems = Maybe("SecondRowItems");
    Ref<SceneObject> ThirdRowItems = Maybe("ThirdRowItems"), ThirdRowAllTimers = Maybe("ThirdRowAllTimers");
    Ref<SceneObject> ThirdRowAllTimersWithNoAd = Maybe("ThirdRowAllTimersWithNoAd");
    Ref<Text> PriceText = InScene("PurchaseButton/Label"), OldPriceText = Maybe("OldPriceText");
};
