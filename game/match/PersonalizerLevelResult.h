#pragma once

#include "engine/data/Fields.h"
#include "game/match/PersonalizerLevelLoseConfiguration.h"

// How one of the last levels went: whether it counts as won, and with how much help.
struct PersonalizerLevelResult {
    bool didWin = false;
    PersonalizerLevelLoseConfiguration LevelDetails;

    // The help stayed below each of the filter's counts, and was of no kind that the filter forbids.
    bool Compare(const PersonalizerLevelLoseConfiguration& filter) const {
        const PersonalizerLevelLoseConfiguration& own = LevelDetails;
        const bool isLittle =
            own.MinimumFiveCardsUsed < filter.MinimumFiveCardsUsed && own.MinimumWildCardsUsed < filter.MinimumWildCardsUsed &&
            own.MinimumAdWatch < filter.MinimumAdWatch && own.MinimumLevelLoseCount < filter.MinimumLevelLoseCount;
        const bool isForbidden = (own.IsLevelAbandonLevelLose && filter.IsLevelAbandonLevelLose) ||
                                 (own.IsPreLevelBoosterUseLevelLose && filter.IsPreLevelBoosterUseLevelLose) ||
                                 (own.IsTimedPreLevelBoosterUseLevelLose && filter.IsTimedPreLevelBoosterUseLevelLose);
        return isLittle && !isForbidden;
    }

    FIELDS(didWin, LevelDetails)
};
