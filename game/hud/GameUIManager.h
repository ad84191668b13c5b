#pragma once

#include "engine/scene/Component.h"

// The screen around the cards of a level.
class GameUIManager : public Component {
public:
    static inline Ref<GameUIManager> Instance;

    Ref<SceneObject> BalloonBasketCenterObject = Maybe("BalloonBasketCenterObject");
    Ref<SceneObject> BalloonBasketHUDIcon = Maybe("BalloonBasketHUDIcon");
    Ref<SceneObject> BalloonBasketUI = Maybe("BalloonBasketUI");
};
