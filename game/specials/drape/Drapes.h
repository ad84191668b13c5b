#pragma once

#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class Trail;

// How the waste card lifts a cloth: it sweeps over it, takes it along, and is gone.
class Drapes : public Component {
public:
    static inline Ref<Drapes> Instance;
    static inline Unrest::Kind IsColorCardAnimationRunning{"IsColorCardAnimationRunning",
                                                           Unrest::Play | Unrest::Taps | Unrest::Blast | Unrest::Buttons};

    Ref<Trail> ColorCardTrail = Maybe("ColorCardTrail");
    Ref<SceneObject> SuitExplode = Maybe("SuitExplode"), SuitExplode1 = Maybe("SuitExplode1");
    Setting<std::string> RedSuitGradient{"RedSuitGradient"}, BlackSuitGradient{"BlackSuitGradient"};
    Setting<float> slope{"slope", -5.0f / 11}, yIntercept{"yIntercept"};

    Task<> On_Color_Card_Match(Ref<Card> card);
    void PlaySuitExplosion(const Card& card);
    // The cloth is gone: what it hid begins.
    void SetObstacleAfterRemoveColorCard(Ref<Card> card);

private:
    void OnCreate() override;

    Task<> ColorCardClickAnim_WithHeadCard(Ref<Card> card);
    Task<> GoByTheRoute(Ref<Card> card);
    float CalculateX(float distance) const { return slope * distance + yIntercept; }  // how far the route bends
    void CountClothMove(Ref<Card> card, bool hasTwoSuits);

    Vector3 targetPosition;  // where the waste card flies to, in world units
};
