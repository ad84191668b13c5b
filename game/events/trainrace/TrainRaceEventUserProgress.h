#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"
#include "game/events/trainrace/TrainRaceBot.h"

// The player's race from station to station: tickets, opponents, and what was shown of it. Its own times are ISO 8601.
struct TrainRaceEventUserProgress : BaseEventUserProgress {
    int CurrentStageIndex = 0;  // the station raced for, 0 to 2
    int BucketLevel = -1;       // the player's level when the run began; -1: not chosen
    int TicketsInStage = 0;
    int WinCount = 0;
    int LossCount = 0;
    std::string CooldownEndUtcString;
    int CooldownType = 0;  // 0 none, 1 after a loss, 2 after a win
    std::string IdleAnchorUtcString;
    std::string StageEntryUtcString;
    bool HasShownProgressPopup = false;
    std::string MandatoryEntryShownForWindowUtc;
    std::string CycleWindowUtcString;
    int RunNumber = 1;
    std::string RunWindowUtcString;
    int HighestStageReached = 0;
    bool HasLoggedEventEnd = false;
    std::string LastLevelEventUtcString;
    bool FirstLevelBumpConsumed = false;
    List<TrainRaceBot> Bots;
    bool HasSeenEntryPopup = false;
    bool HasSeenHowToPlay = false;
    bool HasCollectedStageReward = false;
    bool HasSeenEndPopup = false;
    bool LossPendingContinue = false;
    bool LossPendingIsIdle = false;
    bool HasSeenFinishedPopup = false;
    bool HasAutoOpenedWinSequence = false;
    int LastViewedPlayerTickets = 0;
    int WinAllDisplayPlayerTickets = 0;
    List<TrainRaceBot> WinAllDisplayBots;  // as they stood when the last station was won
    int WinAllDisplayTicketTarget = 0;
    List<std::string> UsedBots;      // raced in this run already
    List<TrainRaceBot> PendingBots;  // fetched ahead for PendingBotsStageIndex
    int PendingBotsStageIndex = -1;
    int PendingDooberTickets = 0;
    int TicketsLost = 0;  // in the station that was lost last

    // Who has joined races on past the end of the window.
    bool IsEventOver() const override {
        return EventEndTimeInUTCString.empty() || (IsEventTimeOver() && JoinTime() == DateTime::Min);
    }

    FIELDS_AFTER(BaseEventUserProgress, CurrentStageIndex, BucketLevel, TicketsInStage, WinCount, LossCount,
                 (CooldownEndUtcString, Style(EmptyAsNull)), CooldownType, (IdleAnchorUtcString, Style(EmptyAsNull)),
                 (StageEntryUtcString, Style(EmptyAsNull)), HasShownProgressPopup,
                 (MandatoryEntryShownForWindowUtc, Style(EmptyAsNull)), (CycleWindowUtcString, Style(EmptyAsNull)), RunNumber,
                 (RunWindowUtcString, Style(EmptyAsNull)), HighestStageReached, HasLoggedEventEnd,
                 (LastLevelEventUtcString, Style(EmptyAsNull)), FirstLevelBumpConsumed, (Bots, Style(EmptyAsNull)),
                 HasSeenEntryPopup, HasSeenHowToPlay, HasCollectedStageReward, HasSeenEndPopup, LossPendingContinue,
                 LossPendingIsIdle, HasSeenFinishedPopup, HasAutoOpenedWinSequence, LastViewedPlayerTickets,
                 WinAllDisplayPlayerTickets, (WinAllDisplayBots, Style(EmptyAsNull)), WinAllDisplayTicketTarget,
                 (UsedBots, Style(EmptyAsNull)), (PendingBots, Style(EmptyAsNull)), PendingBotsStageIndex, PendingDooberTickets,
                 TicketsLost)
};
