#pragma once

#include "game/tutorial/FTUENames.h"

// Which tutorial belongs to which level, and what has opened there.
namespace FTUERules {

// ---- The level is that of a tutorial ----

bool IsLevelOf(FTUENames tutorial, int level);

inline bool ShouldShowMatchCardFTUE(int level) { return IsLevelOf(FTUENames::MATCH_CARD, level); }
inline bool ShouldShowDrawCardFTUE(int level) { return IsLevelOf(FTUENames::DRAW_CARD, level); }
inline bool ShouldShowWildCardFTUE(int level) { return IsLevelOf(FTUENames::WILD_CARD, level); }
inline bool ShouldShowIncrementalCardFTUE(int level) { return IsLevelOf(FTUENames::INCREMENT_CARD, level); }
inline bool ShouldShowScrollableLevelFTUE(int level) { return IsLevelOf(FTUENames::SCROLL_LEVEL, level); }
inline bool ShouldShowLockCardFTUE(int level) { return IsLevelOf(FTUENames::TRAP_CARD, level); }
inline bool ShouldShowLockKeyCardFTUE(int level) { return IsLevelOf(FTUENames::LOCK_AND_KEY_CARD, level); }
inline bool ShouldShowColorCardFTUE(int level) { return IsLevelOf(FTUENames::COLOR_CARD, level); }
inline bool ShouldShowColorSuitCardFTUE(int level) { return IsLevelOf(FTUENames::COLOR_SUIT_CARD, level); }
inline bool ShouldShowRopeCardFTUE(int level) { return IsLevelOf(FTUENames::ROPE_CARD, level); }
inline bool ShouldShowPirateCardFTUE(int level) { return IsLevelOf(FTUENames::PIRATE_CARD, level); }
inline bool ShouldShowMirrorCardFTUE(int level) { return IsLevelOf(FTUENames::MIRROR_CARD, level); }
inline bool ShouldShowTintCardFTUE(int level) { return IsLevelOf(FTUENames::TINT_CARD, level); }
inline bool ShouldShowDoubleValueCardFTUE(int level) { return IsLevelOf(FTUENames::DOUBLE_VALUE_CARD, level); }

bool HasFTUEInLevel(int level);  // matching, drawing or the streak is taught there

// ---- Open on that level; what no tutorial introduces is open from the start ----

bool CheckStreakIsUnlocked(int level);
bool IsWildCardEnabled(int level);
bool HasTalonCard(int level);
bool ShouldShowWallet(int level);
bool ShouldShowHint(int level);

// ---- Explained once, and not yet ----

bool ShouldShowCreditFTUE(int level);
bool CheckPointCredits(int level);
bool ShouldShowPlayOnPopupFTUE();
bool ShouldShowTrainRaceTicketFTUE();

}
