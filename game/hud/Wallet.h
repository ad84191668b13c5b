#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The coins won in the running level.
class Wallet : public Component {
public:
    static inline Ref<Wallet> Instance;

    void AddCoins(int /*value*/, bool /*shouldAnimate*/) { NotBuiltYet(); }
};
