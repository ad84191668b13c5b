#pragma once

#include "engine/scene/Component.h"

// Shows the castle area on the home screen.
class AreaManager : public Component {
public:
    static inline Ref<AreaManager> Instance;

    int CurrentArea = 1;  // its number
};
