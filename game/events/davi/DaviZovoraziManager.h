#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The dog's own panels in the level screen.
class DaviZovoraziManager : public Component {
public:
    static inline Ref<DaviZovoraziManager> Instance;

    // They take the place of the usual ones while a dog's puzzle is played.
    void SetupPausePanel() { NotBuiltYet(); }
    void SetupQuitPanel() { NotBuiltYet(); }
};
