#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Leads through the dog's daily puzzle. It exists only while one is played.
class DaviDailyPuzzleController : public Component {
public:
    static inline Ref<DaviDailyPuzzleController> Instance;

    static bool IsDaviPuzzleLevel() { return NotBuiltYet(); }
    static void SetIsDaviPuzzleLevel(bool /*isOne*/) { NotBuiltYet(); }
    void ScheduleDaviDailyPuzzleNotifications() { NotBuiltYet(); }
};
