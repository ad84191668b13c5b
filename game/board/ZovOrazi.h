#pragma once

#include "engine/scene/Component.h"

// The scene of a level. What stands in it starts in this order, since each looks at what the ones before have decided.
class ZovOrazi : public Component {
private:
    void OnStart() override;
};
