#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// The trophy leaderboard the player is in, as its first protocol keeps it.
struct VozudChallengeProgress {
    std::string Slug;
    bool IsRewardCollected = false;
    bool IsCompleted = false;

    FIELDS((Slug, Style(EmptyAsNull)), IsRewardCollected, IsCompleted)
};

}
