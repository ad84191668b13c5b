#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/events/royalchallenge/VozudChallengeV3BotState.h"

namespace ServerDataConfig {

// The trophy leaderboard whose simulated opponents this device moves itself. Times are seconds since 1970.
struct VozudChallengeV3Progress {
    bool IsActive = false;
    List<VozudChallengeV3BotState> Bots;
    int64_t LastAppForegroundUnix = 0;
    int64_t Step3LastTickUnix = 0;
    int PreviousPosition = 0;
    int CurrentPosition = 0;
    std::string PlayerEngTag;
    int64_t SessionStartUnix = 0;

    FIELDS(IsActive, (Bots, Style(EmptyAsNull)), LastAppForegroundUnix, Step3LastTickUnix, PreviousPosition, CurrentPosition,
           (PlayerEngTag, Style(EmptyAsNull)), SessionStartUnix)
};

}
