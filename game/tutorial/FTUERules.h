#pragma once

#include "engine/data/NotBuiltYet.h"
#include "game/tutorial/FTUENames.h"

// Which tutorial belongs to which level.
namespace FTUERules {

inline bool ShouldShowMatchCardFTUE(int /*level*/) { return NotBuiltYet(); }
inline bool ShouldShowWildCardFTUE(int /*level*/) { return NotBuiltYet(); }
inline bool ShouldShowDrawCardFTUE(int /*level*/) { return NotBuiltYet(); }
inline bool ShouldShowTrainRaceTicketFTUE() { return NotBuiltYet(); }
inline bool IsViewed(FTUENames) { return NotBuiltYet(); }
inline bool HasFTUEInLevel(int /*level*/) { return NotBuiltYet(); }
inline bool IsWildCardEnabled(int /*level*/) { return NotBuiltYet(); }
inline bool ShouldShowWallet(int /*level*/) {
    NotBuiltYet();
    return true;
}
inline bool HasTalonCard(int /*level*/) {
    NotBuiltYet();
    return true;
}
inline bool CheckStreakIsUnlocked(int level) {
    NotBuiltYet();
    return level >= 3;
}

}
