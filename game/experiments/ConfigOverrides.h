#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct DiceUnlockData;

namespace FirebaseData {
struct AreaDataV2;
struct CoinHarvestData;
struct CrateUnlockReward;
struct DailyBonus;
struct DailyBonusData;
struct Economy;
struct GoogleAD;
struct LevelManipulation;
struct LocalPurchases;
struct SpinRewardData;
struct VozudChallengeConfig;
struct WalletMysteryRewardData;
}

// What the experiments put in the place of the remote config's values.
namespace ExperimentHelper {

// -1 when no experiment has a say
int GetCheckPointRewardCoins();
int GetInitialCreditRewardCoins();
int GetInitialCoins();
int GetDiceUnlockIndex();
int GetSlicerUnlockIndex();
int GetWindmillUnlockIndex();
int GetPlus5CardCounts();
int GetKennelCrateDropLevelIndex();
int GetKennelRevealLevelIndex();
int GetSpinUnlockedIndex();
int GetTaskBuildFTUELevelIndex();
int GetDailyBonusStartIndex();
int GetDailyBonusVersion();

std::optional<bool> GetShouldShowkingInWinAnimation();
std::optional<bool> GetShowAutoPopupAfterTaskFTUE();

Shared<FirebaseData::AreaDataV2> GetAreaData();
Shared<FirebaseData::GoogleAD> GetGoogleADData();
Shared<FirebaseData::LocalPurchases> GetLocalData();
Shared<FirebaseData::SpinRewardData> GetSpinRewardData();
Shared<FirebaseData::CoinHarvestData> GetCoinHarvestData();
Shared<FirebaseData::DailyBonusData> GetDailyBonusData();
List<Shared<FirebaseData::DailyBonus>> GetDailyBonus();
List<Shared<FirebaseData::DailyBonus>> GetDailyBonusV2Rewards();
List<Shared<FirebaseData::CrateUnlockReward>> GetCrateUnlockRewards();
Shared<FirebaseData::LevelManipulation> GetLevelManipulationData();
Shared<FirebaseData::Economy> GetEconomyData();
Shared<FirebaseData::Economy> GetBonusLevelEconomyData();
Shared<FirebaseData::WalletMysteryRewardData> GetWalletMysteryRewardData();
Shared<DiceUnlockData> GetDiceUnlockData();
Shared<FirebaseData::VozudChallengeConfig> GetVozudChallengeConfig();

}
