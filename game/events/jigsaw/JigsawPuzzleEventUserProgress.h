#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"

// The player's puzzle of the week: which pieces are there, and the tokens to reveal more.
struct JigsawPuzzleEventUserProgress : BaseEventUserProgress {
    std::string BundleName;
    std::string BundleVersion;
    std::string BundleVersionIOS;
    bool HasCollectedAllPuzzels = false;
    bool ShouldShowLastChance = true;
    std::string EventEndCoolDownTimeInUTCString;
    int CurrentPuzzleIndex = 1;
    List<List<int>> CurrentPuzzleProgress;  // rows of pieces: 0 covered, 1 revealed
    int AvailablePuzzleTokens = 0;
    bool HasSeenFTUE = false;
    std::string AllPuzzlesCompletedTimeInUTCString;
    bool IsPuzzleDownloaded = false;
    bool HasSeenAutoDownloadPopup = false;
    bool IsXLVersionRunning = false;
    int RestartCount = 1;
    bool ShouldShowXLFtue = false;
    bool ShouldShowXLMotd = false;
    int AttemptNumber = 1;  // above 1, a run of this week was completed before

    const std::string& GetBundleVersion() const { return BundleVersion; }
    std::string GetBundleIdentifier() const { return BundleName + "_" + BundleVersion; }
    bool WasWeekCompleted() const { return HasCollectedAllPuzzels || (AttemptNumber >= 2 && IsXLVersionRunning); }

    // DateTime::Min while there is none
    DateTime EventEndCoolDownTime() const;
    DateTime AllPuzzlesCompletedTime() const;
    void SetAllPuzzlesCompletedTime(DateTime time);

    bool IsEventOver() const override;  // not before the last chance is used
    bool HasEventTimerEnded() const;
    TimeSpan RemainingPlayableEventTime() const;

    FIELDS_AFTER(BaseEventUserProgress, (BundleName, Style(EmptyAsNull)), (BundleVersion, Style(EmptyAsNull)),
                 (BundleVersionIOS, Style(EmptyAsNull)), HasCollectedAllPuzzels, ShouldShowLastChance,
                 (EventEndCoolDownTimeInUTCString, Style(EmptyAsNull)), CurrentPuzzleIndex, CurrentPuzzleProgress,
                 AvailablePuzzleTokens, HasSeenFTUE, (AllPuzzlesCompletedTimeInUTCString, Style(EmptyAsNull)), IsPuzzleDownloaded,
                 HasSeenAutoDownloadPopup, IsXLVersionRunning, RestartCount, ShouldShowXLFtue, ShouldShowXLMotd, AttemptNumber)
};
