#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/CoinStore.h"

class Image;
class Text;

// A coin pack as the older layout of the store shows it (Store/ClassicPack), from the remote config's list of those.
class ProductData : public Component {
public:
    void SetCombo(int index, const FirebaseData::CoinStoreProductData& product, const std::string& coin, int wildCount,
                  int undoCount, int plus5CardCount, const std::string& localPrice);
    void SetCoin(int index, const FirebaseData::CoinStoreProductData& product, const std::string& coin,
                 const std::string& localPrice);
    // The glow runs over the packs of a shelf one after the other, and the last one sends it round again.
    void PlayGlowEffect();
    void OnBuyButtonClick();

    FirebaseData::CoinStoreProductData Data;
    int ProductIndex = 0;

private:
    void OnEnable() override;
    void SetHeaderText();

    Ref<Text> HeaderText = InScene("HeaderText"), CoinText = InScene("CoinText"), PriceText = InScene("BuyButton/Label");
    Ref<Text> WildCardCountText = InScene("Wild/Count"), UndoCountText = InScene("Undo/Count");
    Ref<Text> Plus5CardCountText = InScene("Plus5/Count");
    Ref<Image> CoinIconImage = InScene("CoinIconImage");
    Ref<SceneObject> Extras = InScene("Extras"), MostpopularImage = InScene("MostpopularImage");
    Ref<SceneObject> glowimage = InScene("glowimage");
    Ref<SceneObject> GlowStartPoint = InScene("GlowStartPoint"), glowEngPoint = InScene("glowEngPoint");
};
