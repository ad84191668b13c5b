#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

namespace FirebaseData {
struct Economy;
struct LevelManipulation;
struct WalletMysteryRewardData;
}

// Layouts for a range of levels that come as a download.
struct LevelPack {
    int startLevel = 0;
    int endLevel = 0;
    std::string data;  // the address of the archive
    bool isDownloaded = false;

    bool Holds(int level) const { return startLevel <= level && level <= endLevel; }

    FIELDS(startLevel, endLevel, data, isDownloaded)
};

// What an economy says about levels: where their layouts come from, what they cost, and from when on things are shown.
// An absent table, or a booster number of 0, leaves the word to the remote config.
struct VariableValue {
    List<LevelPack> levelData;
    int levelVersion = 0;  // devices keep their list of packs until this changes
    int talonCardStartLevel = 0;
    int hintLevelLimit = 0;
    bool isNewLevels = false;
    int walletShowLevel = 0;
    List<int> checkPointLevels;  // pay a credit
    List<int> creditFTUELevels;  // explain the credit
    Shared<FirebaseData::Economy> EconomyData;
    Shared<FirebaseData::Economy> BonunsLevelEconomyData;
    Shared<FirebaseData::LevelManipulation> levelManipulationData;
    Shared<FirebaseData::WalletMysteryRewardData> walletMysteryRewardData;
    int DiceUnlockedIndex = 0;
    int CrumpedUnlockedIndex = 0;
    int WindMillUnlockedIndex = 0;
    int Plus5CardCounts = 0;
};
