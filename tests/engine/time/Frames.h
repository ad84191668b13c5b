#pragma once

#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Workers.h"

// Frames without a stage: only what waits goes on.
inline void Pass(double seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5); ++i) {
        Clock::Step(1 / 60.0);
        Workers::Finish();
        Routine::RunDue();
        Routine::RunEndOfFrame();
    }
}
