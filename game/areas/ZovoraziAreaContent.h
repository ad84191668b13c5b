#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The gallery of the castle's areas, and the look at one of them.
class ZovoraziAreaContent : public Component {
public:
    static inline Ref<ZovoraziAreaContent> Instance;

    void CloseView() { NotBuiltYet(); }
};
