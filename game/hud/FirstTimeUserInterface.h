#pragma once

#include "engine/scene/Component.h"

// Shows the tutorials of a level, one after the other, and holds the play meanwhile.
class FirstTimeUserInterface : public Component {
public:
    static inline Ref<FirstTimeUserInterface> Instance;

    bool IsTutorialProcessing = false;
    bool IsNewIntroductionUnlocked = false;
};
