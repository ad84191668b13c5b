#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Particles;

// A card that jumps across the screen when a level is won.
class JumpingCard : public Component {
public:
    Ref<Image> Sprite = InScene("Sprite");
    Ref<Particles> SpriteParticle = InScene("SpriteParticle");  // what it leaves behind: pictures of itself

    // It jumps to a place in its parent, and is gone.
    void SetData(const std::string& sprite, Vector3 Target);
};
