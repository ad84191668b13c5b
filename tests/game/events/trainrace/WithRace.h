#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/GameClock.h"
#include "tests/game/Watching.h"
#include "tests/game/ads/WithAds.h"

// For tests of the train race. As it is shipped, a player below level 300 needs 8, 12 and 16 tickets, a later one 7, 10 and 13.
namespace Racing {

using namespace TrainRaceLogic;

inline TrainRaceEvent& Race() { return *GetActiveTrainRaceEvent(); }
inline TrainRaceEventUserProgress& Record() { return *GetActiveProgress(); }

// A level without its table: the hooks alone.
inline void WinLevel(int streaks) {
    OnLevelStart();
    for (int ordinal = 1; ordinal <= streaks; ordinal++) OnStreakCompleted(1, ordinal);
    OnLevelWin();
}

inline void WinStation(int stage) {
    EnterStage(stage);
    Record().TicketsInStage = Race().GetResolvedStage(stage)->TicketTarget - 1;
    WinLevel(1);
    Record().PendingDooberTickets = 0;
}

inline void WinLastStation() {
    EnterStage(0);
    WinStation(FinalStageIndex);
}

inline void Skip(TimeSpan time) { GameClock::SetTime(GameClock::UtcNow() + time); }

// For the whole game. The window began two days ago, so that no test minds which day it is.
inline void Serve(Game& game) {
    Words::OnlyEvents(game.Backend(), "train_race");
    const int today = int(Device::UtcNow().Weekday());
    game.Backend().PatchPayload("train_race", Json::Parse(fmt::format(R"({{"StartDay": {}}})", (today + 5) % 7)));
}

}
