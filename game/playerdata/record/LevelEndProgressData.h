#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/playerdata/record/UserLevelPlayData.h"

namespace ServerDataConfig {

// What a won level hands to the live events; they take it in on the home screen, even after a restart.
struct LevelEndProgressData {
    List<std::string> ActiveEventIdsAtLevelEnd;
    std::string TopBarEventEndTimeAtLevelEnd;
    int LevelDifficultyMultiplier = 0;
    Shared<UserLevelPlayData> LevelPlayData;

    FIELDS(ActiveEventIdsAtLevelEnd, (TopBarEventEndTimeAtLevelEnd, Style(EmptyAsNull)), LevelDifficultyMultiplier, LevelPlayData)
};

}
