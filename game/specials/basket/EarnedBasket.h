#pragma once

#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Animator;

// The basket of a balloon-basket level once the player has earned it: it flies to its icon on the level screen.
class EarnedBasket : public Component {
public:
    static inline Ref<EarnedBasket> Instance;
    static inline Unrest::Kind IsBeingEarned{"IsBeingEarned", Unrest::Buttons};

    Ref<SceneObject> BalloonBasketCenterObject = Maybe("BalloonBasketCenterObject");
    Ref<SceneObject> BalloonBasketCenterDuplicateObject = Maybe("BalloonBasketCenterDuplicateObject");
    Ref<SceneObject> BalloonBasketHUDIcon = Maybe("BalloonBasketHUDIcon");
    Ref<Animator> BalloonBasketHUDIconAnimator = Maybe("BalloonBasketHUDIcon");

    Task<> ShowBalloonBasketAchievedAnimation();
    void ShowBalloonBasketAsAchieved();  // on a resumed level

private:
    void OnCreate() override { Instance = this; }
};
