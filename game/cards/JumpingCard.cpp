#include "game/cards/JumpingCard.h"

#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"

COMPONENT(JumpingCard);

void JumpingCard::SetData(const std::string& sprite, Vector3 Target) {
    Sprite->SetSprite(sprite);
    SpriteParticle->sprite = sprite;
    const double seconds = (Target - Object().LocalPosition()).Length() / 50;
    Jump(Object(), InParent(Target), Random::Between(55, 70), Random::Range(2, 4), seconds, Ease::Linear).Then([this] {
        SceneObject::Destroy(Object());
    });
}
