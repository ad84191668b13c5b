/*
 * Sorts levels by looking them up in configured lists, both for difficulty and for the kind of
 * balloon basket.
 */
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/Ask.h"

namespace FirebaseData {

bool LevelDifficulty::IsHardLevel(int level) const { return HardLevels.Contains(level); }
bool LevelDifficulty::IsSuperHardLevel(int level) const { return SuperHardLevels.Contains(level); }
bool LevelDifficulty::IsBonusLevel(int level) const { return !Ask::IsDaviPuzzleLevel() && BonusLevels.Contains(level); }

std::string PrizeBasketLevels::GetLevelType(int level) const {
    // Checked in this order, so a level in both L and M counts as "L"; one in no list is "D".
    return L.Contains(level) ? "L" : M.Contains(level) ? "M" : H.Contains(level) ? "H" : "D";
}

}
