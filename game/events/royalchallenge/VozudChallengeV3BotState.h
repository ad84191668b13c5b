#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"

// Competitive bots race the player; backfill bots only fill the group.
ENUM(VozudChallengeV3BotType, Competitive, Backfill)

// One simulated opponent of the running vozud challenge, and its trophies.
struct VozudChallengeV3BotState {
    std::string uniqueId;
    std::string userName;
    VozudChallengeV3BotType botType = VozudChallengeV3BotType::Competitive;
    int baseTrophies = 0;
    int64_t onlineStartedAtUnix = 0;  // 0: offline
    bool onlineEventFired = false;

    FIELDS((uniqueId, Style(EmptyAsNull)), (userName, Style(EmptyAsNull)), botType, baseTrophies, onlineStartedAtUnix,
           onlineEventFired)
};
