#pragma once

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/Common.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "tests/Payloads.h"
#include "tests/game/Watching.h"
#include "tests/game/dashboard/AtHome.h"

inline void WithoutPuzzle() {
    GameClock::SetTime(DateTime::UtcNow());
    FirebaseConfig::Instance->IsGameActivated = true;
    UsePayload("davi_daily_puzzle", R"({"IsEnabled": false})");
    Davi::Player().TotolStars = 0;  // the castle's tasks keep out of the way
}

inline void WithPuzzle(int streak = 0) {
    WithoutPuzzle();
    UsePayload("davi_daily_puzzle",
               R"({"IsEnabled": true, "ssp": [0], "dppps": 3, "dpppc": 5, "aum": {"FEED": 1, "PLAY": 3, "LOOP": 4}})");
    Davi::Player().DaviDailyPuzzleProgress = MakeShared<FirebaseData::DaviDailyPuzzleProgress>();
    Davi::Player().DaviDailyPuzzleProgress->CurrentStreak = streak;
}
