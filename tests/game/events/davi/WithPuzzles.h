#pragma once

#include "engine/data/Files.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/foundation/FileSystemManager.h"
#include "tests/game/events/davi/WithDog.h"

// A player who knows the daily puzzle, and solved yesterday's.
inline void WithStreak(int streak) {
    WithoutPuzzle();
    UsePayload("davi_daily_puzzle", R"({"IsEnabled": true, "ssp": [0, 3, 7, 14]})");
    Davi::Progress().CurrentStreak = streak;
}

inline std::string Day(int fromToday) { return Davi::Today().AddDays(fromToday).ToText(Davi::DayPattern); }
inline void SetTimeOfDay(double hours) { GameClock::SetTime(Davi::Today().AddHours(hours).ToUtc()); }

inline void WriteFirstPuzzle(const std::string& text) {
    FileSystemManager::EncryptStringToFile(Files::Inside("Davi_Dayout_Levels", "Level_1.dat"), text);
}

inline void OpenPuzzlePopup(Game& game) {
    game.Tap("DailyPuzzleEventIcon");
    ASSERT_TRUE(Meets(game, "SolveButton")) << game.Seen();
    game.Pass(0.5);
}
