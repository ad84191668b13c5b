#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/experiments/VariableValue.h"

namespace FirebaseData {
struct AreaDataV2;
struct CoinHarvestData;
struct CrateUnlockReward;
struct DailyBonus;
struct DailyBonusData;
struct GoogleAD;
struct LocalPurchases;
struct SpinRewardData;
}

// The economy a player lives in: with a coin fee for each level, or without. Its three amounts of coins always replace those of
// the remote config, unless they are -1.
struct NoBuyInEconomyValue : VariableValue {
    std::optional<bool> isNoBuyIn;  // whoever isn't told pays the fee, so a document has to say it
    List<Shared<FirebaseData::CrateUnlockReward>> CrateUnlockRewards;
    int CheckPointRewardCoins = 0;
    int InitialCreditRewardCoins = 0;
    int InitialCoins = 0;
    Shared<FirebaseData::AreaDataV2> AreaDataV2;
    Shared<FirebaseData::GoogleAD> GoogleADData;
    Shared<FirebaseData::LocalPurchases> LocalData;
    Shared<FirebaseData::SpinRewardData> SpinRewardData;
    Shared<FirebaseData::CoinHarvestData> CoinHarvestData;
    Shared<FirebaseData::DailyBonusData> DailyBonusData;
    List<Shared<FirebaseData::DailyBonus>> DailyBonus;
    bool p3wp5i = false;  // three cards for an ad are offered beside the five for coins

    bool IsUsable() const { return isNoBuyIn.has_value(); }

    FIELDS(isNoBuyIn, levelData, levelVersion, talonCardStartLevel, hintLevelLimit, isNewLevels, walletShowLevel,
           checkPointLevels, creditFTUELevels, (EconomyData, Key("ED")), (BonunsLevelEconomyData, Key("BED")),
           levelManipulationData, walletMysteryRewardData, CrateUnlockRewards, CheckPointRewardCoins, InitialCreditRewardCoins,
           InitialCoins, AreaDataV2, GoogleADData, LocalData, SpinRewardData, CoinHarvestData, DailyBonusData, DailyBonus,
           DiceUnlockedIndex, CrumpedUnlockedIndex, WindMillUnlockedIndex, Plus5CardCounts, p3wp5i)
};
