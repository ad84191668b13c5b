#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// What the player can do with the dog.
class DaviActivityPopup : public Component {
public:
    void CloseDaviHowToPlay() { NotBuiltYet(); }
};
