#pragma once

#include "game/events/BaseEventUserProgress.h"

// The player's part in a vozud challenge. Its leaderboard is kept apart.
struct VozudChallengeEventUserProgress : BaseEventUserProgress {
    // It outlasts its time until the prize is taken.
    bool IsEventOver() const override { return EventEndTimeInUTCString.empty() || (IsEventTimeOver() && IsEventCompleted); }
};
