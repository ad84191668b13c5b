#pragma once

#include "engine/scene/Component.h"

// Offers a player who is short of coins a loan. It is there once the home screen was shown.
class CreditController : public Component {
public:
    static inline Ref<CreditController> Instance;

    bool IsCreditAvailable = false;
};
