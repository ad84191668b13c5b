#pragma once

#include <string>

#include "game/events/BaseEventUserProgress.h"

// The player's week in the league: the round, its level, shields and rank.
struct VezavOrerezEventUserProgress : BaseEventUserProgress {
    std::string LeaderboardId;
    int RoundNumber = 0;
    int CurrentLevelIndex = 0;
    int ShieldCount = 0;
    int CurrentRank = 0;
    int LastSeenRank = 0;
    bool HasUserJoined = false;
    std::string WeekId;
    int LevelEndIndex = 0;  // the last level of the league's own set; below 1 it has no end
    bool IsCompleted = false;
    bool IsOverflowStarted = false;  // the set is used up: further rounds replay levels

    bool IsEventOver() const override;  // a week lasts until its prize is taken
    void ModifyDataWhenJoined(int startLevel, int currentRank, std::string leaderboardId, std::string weekId, int levelEndIndex);
    void ResetAfterClaim();

    FIELDS_AFTER(BaseEventUserProgress, (LeaderboardId, Style(EmptyAsNull)), RoundNumber, CurrentLevelIndex, ShieldCount,
                 CurrentRank, LastSeenRank, HasUserJoined, (WeekId, Style(EmptyAsNull)), LevelEndIndex, IsCompleted,
                 IsOverflowStarted)
};
