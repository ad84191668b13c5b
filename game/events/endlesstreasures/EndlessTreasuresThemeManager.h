#pragma once

#include "engine/scene/Component.h"

// How the endless treasures look.
class EndlessTreasuresThemeManager : public Component {
public:
    static inline Ref<EndlessTreasuresThemeManager> Instance;

    Ref<SceneObject> IconUIObject;  // on the home screen
};
