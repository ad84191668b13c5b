#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace FirebaseData {

// Which levels are hard, super hard or a bonus, and how many times more they pay.
struct LevelDifficulty {
    List<int> HardLevels;
    List<int> SuperHardLevels;
    List<int> BonusLevels;
    int HardLevelRewardMultiplier = 2;
    int SuperHardLevelRewardMultiplier = 3;
    int BonusLevelRewardMultiplier = 3;

    bool IsHardLevel(int level) const;
    bool IsSuperHardLevel(int level) const;
    bool IsBonusLevel(int level) const;  // never while a dog puzzle is played

    FIELDS(HardLevels, SuperHardLevels, BonusLevels, HardLevelRewardMultiplier, SuperHardLevelRewardMultiplier,
           BonusLevelRewardMultiplier)
};

}
