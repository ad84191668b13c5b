#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Leads through the dog's daily puzzle. It exists only while one is played.
class DaviDailyPuzzleController : public Component {
public:
    static inline Ref<DaviDailyPuzzleController> Instance;

    static bool IsDaviPuzzleLevel() { return isDaviPuzzleLevel_; }
    static void SetIsDaviPuzzleLevel(bool isOne) { isDaviPuzzleLevel_ = isOne; }
    void DisableStreakProgress() { NotBuiltYet(); }
    void ScheduleDaviDailyPuzzleNotifications() { NotBuiltYet(); }

private:
    static inline bool isDaviPuzzleLevel_ = false;
};
