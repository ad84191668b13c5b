#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace FirebaseData {

// The player's way through the dog's daily puzzles. Days are "yyyy-MM-dd".
struct DaviDailyPuzzleProgress {
    int CurrentStreak = 0;
    int CurrentLevel = 1;
    int FailedAttemptsOnDay = 0;
    std::string LevelStartDate;
    std::string LastLevelWonDate;
    std::string StreakChanceDateLimit;  // the last day on which the streak can go on
    std::string PreLevelPopupLastDate;
    int PreLevelPopupLevelsToday = 0;
    int NotificationCopyIndex = 0;
    bool HasSeenDaviPreLevelFTUE = false;
    bool HasSeenDaviInGameFTUE = false;

    FIELDS(CurrentStreak, CurrentLevel, FailedAttemptsOnDay, (LevelStartDate, Style(EmptyAsNull)),
           (LastLevelWonDate, Style(EmptyAsNull)), (StreakChanceDateLimit, Style(EmptyAsNull)), PreLevelPopupLastDate,
           PreLevelPopupLevelsToday, NotificationCopyIndex, HasSeenDaviPreLevelFTUE, HasSeenDaviInGameFTUE)
};

}
