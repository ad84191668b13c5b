#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The level screen.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    Ref<SceneObject> Overlays;            // dims the screen behind a popup
    Ref<SceneObject> StoreInitFailPopup;  // while it is loaded
    bool IsPlusFiveCardsAdding = false;
    Running coinUpdate;  // the coin label runs up to the wallet's amount

    Task<> CoinTextAnim(bool /*textScale*/) {
        NotBuiltYet();
        co_return;
    }
};
