#include "game/experiments/ConfigOverrides.h"

#include "game/experiments/D0OptimisationVariableValue.h"
#include "game/experiments/DailyBonusExperimentValue.h"
#include "game/experiments/DailyBonusV2VariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NoBuyInEconomyValue.h"
#include "game/experiments/ProjectShildValue.h"
#include "game/experiments/VozudChallengeConfigVariableValue.h"
#include "game/experiments/loading/Slots.h"

namespace ExperimentHelper {

using Economy = NoBuyInEconomyValue;

// ---- The economy ----

int GetCheckPointRewardCoins() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::CheckPointRewardCoins, -1); }
int GetInitialCreditRewardCoins() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::InitialCreditRewardCoins, -1); }
int GetInitialCoins() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::InitialCoins, -1); }
Shared<FirebaseData::AreaDataV2> GetAreaData() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::AreaDataV2); }
Shared<FirebaseData::GoogleAD> GetGoogleADData() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::GoogleADData); }
Shared<FirebaseData::LocalPurchases> GetLocalData() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::LocalData); }
Shared<FirebaseData::SpinRewardData> GetSpinRewardData() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::SpinRewardData); }
Shared<FirebaseData::CoinHarvestData> GetCoinHarvestData() {
    return ValueOr(GetNoBuyInEconomyValue(), &Economy::CoinHarvestData);
}
Shared<FirebaseData::DailyBonusData> GetDailyBonusData() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::DailyBonusData); }
List<Shared<FirebaseData::DailyBonus>> GetDailyBonus() { return ValueOr(GetNoBuyInEconomyValue(), &Economy::DailyBonus); }
List<Shared<FirebaseData::CrateUnlockReward>> GetCrateUnlockRewards() {
    return ValueOr(GetNoBuyInEconomyValue(), &Economy::CrateUnlockRewards);
}

int GetDiceUnlockIndex() { return ValueOr(GetVariableValue(), &VariableValue::DiceUnlockedIndex, -1); }
int GetSlicerUnlockIndex() { return ValueOr(GetVariableValue(), &VariableValue::CrumpedUnlockedIndex, -1); }
int GetWindmillUnlockIndex() { return ValueOr(GetVariableValue(), &VariableValue::WindMillUnlockedIndex, -1); }
int GetPlus5CardCounts() { return ValueOr(GetVariableValue(), &VariableValue::Plus5CardCounts, -1); }
Shared<FirebaseData::Economy> GetEconomyData() { return ValueOr(GetVariableValue(), &VariableValue::EconomyData); }
Shared<FirebaseData::Economy> GetBonusLevelEconomyData() {
    return ValueOr(GetVariableValue(), &VariableValue::BonunsLevelEconomyData);
}
Shared<FirebaseData::LevelManipulation> GetLevelManipulationData() {
    return ValueOr(GetVariableValue(), &VariableValue::levelManipulationData);
}
Shared<FirebaseData::WalletMysteryRewardData> GetWalletMysteryRewardData() {
    return ValueOr(GetVariableValue(), &VariableValue::walletMysteryRewardData);
}

// ---- The first days ----

int GetKennelCrateDropLevelIndex() {
    return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::KennelCrateDropLevelIndex, -1);
}
int GetKennelRevealLevelIndex() {
    return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::KennelRevealLevelIndex, -1);
}
int GetTaskBuildFTUELevelIndex() {
    return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::TaskBuildFTUELevelIndex, -1);
}
int GetDailyBonusStartIndex() { return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::DailyBonusStartIndex, -1); }
std::optional<bool> GetShouldShowkingInWinAnimation() {
    return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::ShouldShowKingInWinAnimation, std::optional<bool>());
}
std::optional<bool> GetShowAutoPopupAfterTaskFTUE() {
    return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::ShowAutoPopupAfterTaskFTUE, std::optional<bool>());
}
Shared<DiceUnlockData> GetDiceUnlockData() { return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::DiceUnlockData); }
int GetSpinUnlockedIndex() {
    return ValueOr(GetD0OptimisationVariableValue(), &D0OptimisationVariableValue::SpinUnlockedIndex, -1);
}

// ---- The daily bonus and the challenge ----

int GetDailyBonusVersion() { return ValueOr(GetDailyBonusVariableValue(), &DailyBonusExperimentValue::Version, -1); }
List<Shared<FirebaseData::DailyBonus>> GetDailyBonusV2Rewards() {
    return ValueOr(_dailyBonusV2Value.Get(), &DailyBonusV2VariableValue::DailyBonusRewards);
}
Shared<FirebaseData::VozudChallengeConfig> GetVozudChallengeConfig() {
    return ValueOr(_vozudChallengeConfigValue.Get(), &VozudChallengeConfigVariableValue::VozudChallengeConfig);
}

}
