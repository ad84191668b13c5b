#pragma once

#include "game/events/BaseEventUserProgress.h"

// How far the player has come along the packs of the movie night.
struct MovieNightEventUserProgress : BaseEventUserProgress {
    float CooldownTimeStamp = 0;  // seconds since 1970; 0: none runs
    bool HasSeenMovieNightEventStart = false;
    int CurrentRewardOrder = 1;
    int CollectedTickets = 0;
    bool HasUserWonEvent = false;  // the grand prize was paid after the event's end
    bool IsGrandPrizeRewardPending = false;

    bool IsEventOver() const override {
        return EndTime() == DateTime::Min || (IsEventTimeOver() && !IsGrandPrizeRewardPending) || HasUserWonEvent;
    }
    void ResetData() {
        HasSeenMovieNightEventStart = HasUserWonEvent = IsGrandPrizeRewardPending = false;
        CurrentRewardOrder = 1;
        CollectedTickets = 0;
    }

    FIELDS_AFTER(BaseEventUserProgress, CooldownTimeStamp, HasSeenMovieNightEventStart, CurrentRewardOrder, CollectedTickets,
                 HasUserWonEvent, IsGrandPrizeRewardPending)
};
