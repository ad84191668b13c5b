#pragma once

#include <string>

#include "game/events/BaseEventUserProgress.h"

// The player's climb to the top of Ziraza's castle, and how many still climb along.
struct ZerirarCastleEventUserProgress : BaseEventUserProgress {
    bool HasSeenEventStartPopup = false;
    int CurrentEventEntryCount = 0;
    std::string CurrentEventCoolOffPeriodEndTimeInString;  // in UTC, as the player may travel
    int CurrentEventRemainingParticipantsCount = 0;
    int CurrentEventFinalParticipantsCount = 0;  // who will share the prize; 0: not drawn yet
    int CurrentPlatform = 0;                     // 7 at the top
    bool HasUserWonEvent = false;
    bool HasUserClaimedRewards = false;
    bool IsEventCycleTimeCompleted = false;  // the time ran out, and the player hasn't been told yet
    bool HasEventEndedOnServer = false;

    // After a climb the player waits before the next.
    DateTime CurrentEventCoolOffPeriodEndTime() const;  // DateTime::Min while there is none
    void SetCurrentEventCoolOffPeriodEndTime(DateTime time);
    bool IsCooldownTimerRunning() const;

    bool HasJoined() const { return JoinTime() != DateTime::Min; }
    bool IsClimbing() const { return !IsEventOver() && !IsCooldownTimerRunning() && HasJoined(); }  // a level counts
    bool IsPrizeOwed() const { return HasUserWonEvent && !HasUserClaimedRewards; }

    bool HasEventTimerEnded() const { return EndTime() != DateTime::Min && IsEventTimeOver(); }
    bool IsEventOver() const override;  // a run that has begun outlasts the event, and so does its prize

    FIELDS_AFTER(BaseEventUserProgress, HasSeenEventStartPopup, CurrentEventEntryCount,
                 (CurrentEventCoolOffPeriodEndTimeInString, Style(EmptyAsNull)), CurrentEventRemainingParticipantsCount,
                 CurrentEventFinalParticipantsCount, CurrentPlatform, HasUserWonEvent, HasUserClaimedRewards,
                 IsEventCycleTimeCompleted, HasEventEndedOnServer)
};
