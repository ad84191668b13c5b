#pragma once

#include "engine/scene/Component.h"

// On the home screen: the levels from which its features are introduced.
class IntroducationConfig : public Component {
public:
    static inline Ref<IntroducationConfig> Instance;

    Setting<int> TaskStartingIndex{"TaskStartingIndex", 2};  // before it, the task button doesn't answer

private:
    void OnCreate() override { Instance = this; }
};
