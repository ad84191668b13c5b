#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;

// A place for one gem in a shield.
class GemCardSlot : public Component {
public:
    Ref<Image> Gem = InScene("Gem");
    Ref<Image> Key = InScene("Key");  // the keyhole in the empty slot

    bool IsGemCollectInProgress = false;  // a gem is on its way
    bool IsGemCollected = false;

    void FillGemImage(std::string sprite);
};
