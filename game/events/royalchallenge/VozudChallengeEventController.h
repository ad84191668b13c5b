#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The vozud challenge on the home screen.
class VozudChallengeEventController : public Component {
public:
    static inline Ref<VozudChallengeEventController> Instance;

    static bool IsVozudChallengeEventUnlocked() { return NotBuiltYet(); }
    bool HasUserMissedActivityWindow() const { return NotBuiltYet(); }
    void ResetEvent() { NotBuiltYet(); }
    void SetEventData() { NotBuiltYet(); }
};
