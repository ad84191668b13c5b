#pragma once

#include <string>

#include "game/events/BaseEventUserProgress.h"

// Which pack of the endless treasures comes next.
struct EndlessTreasuresEventUserProgress : BaseEventUserProgress {
    int LevelAttemptsCount = 0;  // until the event was seen
    bool HasSeenEndlessTreasuresEventStart = false;
    int CurrentRewardOrder = 1;
    std::string CurrentTheme;
    bool HasPendingReward = false;  // paid for, not handed over yet

    bool IsEventOver() const override { return EndTime() == DateTime::Min || (IsEventTimeOver() && !HasPendingReward); }

    FIELDS_AFTER(BaseEventUserProgress, LevelAttemptsCount, HasSeenEndlessTreasuresEventStart, CurrentRewardOrder, CurrentTheme,
                 HasPendingReward)
};
