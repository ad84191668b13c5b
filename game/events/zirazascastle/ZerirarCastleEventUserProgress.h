#pragma once

#include <string>

#include "game/events/BaseEventUserProgress.h"

// The player's climb to the top of Ziraza's castle, and how many still climb along.
struct ZerirarCastleEventUserProgress : BaseEventUserProgress {
    bool HasSeenEventStartPopup = false;
    int CurrentEventEntryCount = 0;
    std::string CurrentEventCoolOffPeriodEndTimeInString;  // local time
    int CurrentEventRemainingParticipantsCount = 0;
    int CurrentEventFinalParticipantsCount = 0;  // who will share the prize; 0: not drawn yet
    int CurrentPlatform = 0;                     // 7 at the top
    bool HasUserWonEvent = false;
    bool HasUserClaimedRewards = false;
    bool IsEventCycleTimeCompleted = false;
    bool HasEventEndedOnServer = false;

    // After a lost climb the player waits before the next.
    bool IsCooldownTimerRunning() const;

    FIELDS_AFTER(BaseEventUserProgress, HasSeenEventStartPopup, CurrentEventEntryCount,
                 (CurrentEventCoolOffPeriodEndTimeInString, Style(EmptyAsNull)), CurrentEventRemainingParticipantsCount,
                 CurrentEventFinalParticipantsCount, CurrentPlatform, HasUserWonEvent, HasUserClaimedRewards,
                 IsEventCycleTimeCompleted, HasEventEndedOnServer)
};
