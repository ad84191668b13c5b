#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/experiments/DiceUnlockData.h"
#include "game/experiments/HintConfig.h"

// The levels on which a new player meets the game's first features, and the hints they get.
struct ProjectShildValue {
    int KennelCrateDropLevelIndex = 0;
    int KennelRevealLevelIndex = 0;
    bool ShouldShowKingInWinAnimation = false;
    int TaskBuildFTUELevelIndex = 0;
    int DailyBonusStartIndex = 0;
    Shared<::DiceUnlockData> DiceUnlockData;
    std::string SupportedAppVersion;
    bool AllowSupportForUpdatedApp = false;
    bool ShowAutoPopupAfterTaskFTUE = false;
    Shared<::HintConfig> HintConfig;
    int DaviFeedMeRewardStreakCollectionLimit = 0;

    FIELDS(KennelCrateDropLevelIndex, KennelRevealLevelIndex, ShouldShowKingInWinAnimation, TaskBuildFTUELevelIndex,
           DailyBonusStartIndex, DiceUnlockData, SupportedAppVersion, AllowSupportForUpdatedApp, ShowAutoPopupAfterTaskFTUE,
           HintConfig, DaviFeedMeRewardStreakCollectionLimit)
};
