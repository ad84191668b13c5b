#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/match/LevelEase.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"

namespace FirebaseData {

// How kindly the levels of a band are dealt: rows of equal length, read like text.
struct EasesV3 {
    int startLevel = 0;
    int endLevel = 0;
    List<List<int>> Eases;

    FIELDS(startLevel, endLevel, Eases)
};

struct EaseRetries {
    int MinRetries = 0;  // this many are not enough yet
    int MaxRetries = 0;  // 0: no end
    LevelEase LevelEaseIndex = LevelEase::None;

    bool IsRequireEaseRetriesFound(int retries) const {
        return retries > MinRetries && (MaxRetries == 0 || retries <= MaxRetries);
    }

    FIELDS(MinRetries, MaxRetries, LevelEaseIndex)
};

// How kindly a level is dealt again after it was lost at one ease.
struct EaseRetriesData {
    LevelEase Ease = LevelEase::None;
    List<EaseRetries> EaseData;

    FIELDS(Ease, EaseData)
};

// Which levels give which kind of balloon basket.
struct PrizeBasketLevels {
    List<int> L, M, H;

    std::string GetLevelType(int level) const;

    FIELDS(L, M, H)
};

// How hard every level is meant to be.
struct LevelManipulation {
    std::optional<List<List<int>>> EasesV2;
    std::optional<List<FirebaseData::EasesV3>> EasesV3;  // counts before the older table
    std::optional<List<EaseRetriesData>> EaseRetries;
    Shared<FirebaseData::LevelDifficulty> LevelDifficulty = MakeShared<FirebaseData::LevelDifficulty>();
    FirebaseData::PrizeBasketLevels PrizeBasketLevels;

    bool IsUsable() const { return (EasesV2 && !EasesV2->empty()) || EasesV3; }

    FIELDS(EasesV2, EasesV3, EaseRetries, LevelDifficulty, PrizeBasketLevels)
};

}
