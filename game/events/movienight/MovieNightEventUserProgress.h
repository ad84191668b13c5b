#pragma once

#include "game/events/BaseEventUserProgress.h"

// How far the player has come along the packs of the movie night.
struct MovieNightEventUserProgress : BaseEventUserProgress {
    float CooldownTimeStamp = 0;  // seconds since 1970; 0: none runs
    bool HasSeenMovieNightEventStart = false;
    int CurrentRewardOrder = 1;
    int CollectedTickets = 0;
    bool HasUserWonEvent = false;
    bool IsGrandPrizeRewardPending = false;

    FIELDS_AFTER(BaseEventUserProgress, CooldownTimeStamp, HasSeenMovieNightEventStart, CurrentRewardOrder, CollectedTickets,
                 HasUserWonEvent, IsGrandPrizeRewardPending)
};
