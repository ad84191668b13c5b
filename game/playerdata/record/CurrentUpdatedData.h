#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "game/match/LevelEase.h"

namespace ServerDataConfig {

// What the last won level pays, until the player has it
struct PendingLevelReward {
    int Coins = 0;
    bool IsStarWaiting = false;
    std::optional<int> Trophies;  // for the challenge, which counts them at home

    FIELDS(Coins, IsStarWaiting, Trophies)
};

// The level the player is busy with: how often it was tried and how hard it was dealt.
struct CurrentUpdatedData {
    int AttemptNumber = 0;
    int AttemptSinceAdShown = 0;
    int LevelRetriesCount = 0;
    bool HasUserStartedLevel = false;
    bool LifeDecrementedOnLevelLose = true;  // false while an attempt runs whose life is not taken yet
    bool ResetSkyDashCurrentMilestoneOnLevelLose = false;
    LevelEase LastBalanceMode = LevelEase::None;
    LevelEase LastManipulateBalanceMode = LevelEase::None;
    int CheckPointClearIndex = 0;
    std::optional<ServerDataConfig::PendingLevelReward> PendingLevelReward;

    // Another level comes next, because this one is won or the league's week begins or ends.
    void TurnToNextLevel() {
        AttemptNumber = LevelRetriesCount = 0;
        LastManipulateBalanceMode = LevelEase::None;
    }

    FIELDS(AttemptNumber, AttemptSinceAdShown, LevelRetriesCount, HasUserStartedLevel, LifeDecrementedOnLevelLose,
           ResetSkyDashCurrentMilestoneOnLevelLose, LastBalanceMode, LastManipulateBalanceMode, CheckPointClearIndex,
           PendingLevelReward)
};

}
