#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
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
inline int NoNumber() {
    NotBuiltYet();
    return -1;
}
inline int GetCheckPointRewardCoins() { return NoNumber(); }
inline int GetInitialCreditRewardCoins() { return NoNumber(); }
inline int GetInitialCoins() { return NoNumber(); }
inline int GetDiceUnlockIndex() { return NoNumber(); }
inline int GetSlicerUnlockIndex() { return NoNumber(); }
inline int GetWindmillUnlockIndex() { return NoNumber(); }
inline int GetPlus5CardCounts() { return NoNumber(); }
inline int GetKennelCrateDropLevelIndex() { return NoNumber(); }
inline int GetKennelRevealLevelIndex() { return NoNumber(); }
inline int GetSpinUnlockedIndex() { return NoNumber(); }
inline int GetTaskBuildFTUELevelIndex() { return NoNumber(); }
inline int GetDailyBonusStartIndex() { return NoNumber(); }
inline int GetDailyBonusVersion() { return NoNumber(); }

inline std::optional<bool> GetShouldShowkingInWinAnimation() { return NotBuiltYet(); }
inline std::optional<bool> GetShowAutoPopupAfterTaskFTUE() { return NotBuiltYet(); }

inline Shared<FirebaseData::AreaDataV2> GetAreaData() { return NotBuiltYet(); }
inline Shared<FirebaseData::GoogleAD> GetGoogleADData() { return NotBuiltYet(); }
inline Shared<FirebaseData::LocalPurchases> GetLocalData() { return NotBuiltYet(); }
inline Shared<FirebaseData::SpinRewardData> GetSpinRewardData() { return NotBuiltYet(); }
inline Shared<FirebaseData::CoinHarvestData> GetCoinHarvestData() { return NotBuiltYet(); }
inline Shared<FirebaseData::DailyBonusData> GetDailyBonusData() { return NotBuiltYet(); }
inline List<Shared<FirebaseData::DailyBonus>> GetDailyBonusV2Rewards() { return NotBuiltYet(); }
inline List<Shared<FirebaseData::CrateUnlockReward>> GetCrateUnlockRewards() { return NotBuiltYet(); }
inline Shared<FirebaseData::LevelManipulation> GetLevelManipulationData() { return NotBuiltYet(); }
inline Shared<FirebaseData::Economy> GetEconomyData() { return NotBuiltYet(); }
inline Shared<FirebaseData::Economy> GetBonusLevelEconomyData() { return NotBuiltYet(); }
inline Shared<FirebaseData::WalletMysteryRewardData> GetWalletMysteryRewardData() { return NotBuiltYet(); }
inline Shared<DiceUnlockData> GetDiceUnlockData() { return NotBuiltYet(); }
inline Shared<FirebaseData::VozudChallengeConfig> GetVozudChallengeConfig() { return NotBuiltYet(); }

}
