#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The endless treasures: a trail of packs, some free and some for sale.
class EndlessTreasuresEventController : public Component {
public:
    static inline Ref<EndlessTreasuresEventController> Instance;

    void OnCloseButtonClick() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
