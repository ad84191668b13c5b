#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Image;

// The level screen.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    Ref<Image> Overlays;                  // dims the screen behind a popup
    Ref<SceneObject> StoreInitFailPopup;  // while it is loaded
    bool IsPlusFiveCardsAdding = false;

    Ref<SceneObject> BalloonBasketCenterObject = Maybe("BalloonBasketCenterObject");
    Ref<SceneObject> BalloonBasketHUDIcon = Maybe("BalloonBasketHUDIcon");
    Ref<SceneObject> BalloonBasketUI = Maybe("BalloonBasketUI");
    Running coinUpdate;  // the coin label runs up to the wallet's amount

    Task<> CoinTextAnim(bool /*textScale*/) {
        NotBuiltYet();
        co_return;
    }
};
