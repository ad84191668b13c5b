#include "game/playerdata/FirebaseConfig.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventHelper.h"
#include "game/experiments/ConfigOverrides.h"
#include "game/experiments/DiceUnlockData.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/StartingAmounts.h"
#include "game/playerdata/UserType.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AllSections.h"
#include "game/playerdata/remoteconfig/Usable.h"

using namespace ExperimentHelper;

// ---- Whatever is served, the player can play ----

template <class Section>
static void Replace(Section& section, const Section& by) {
    if (IsUsable(by)) section = by;
}

// Nobody can play without these sections. One that a new document lacks, or has empty or with a wrong value in it, stays as it
// was.
static void KeepWhatFails(FirebaseData::StaticRemoteData& config, const FirebaseData::StaticRemoteData& inForce,
                          const std::vector<std::string>& faults) {
    using Config = FirebaseData::StaticRemoteData;
    List<std::string> kept;
    const auto take = [&](const std::string& key, auto section) {
        const bool hasWrongValue = std::ranges::any_of(
            faults, [&](const std::string& fault) { return fault.starts_with(key + '.') || fault.starts_with(key + '['); });
        auto inUse = inForce.*section;
        if (!hasWrongValue) Replace(inUse, config.*section);
        if (inUse == inForce.*section) kept.Add(key);
        config.*section = std::move(inUse);
    };
    take("ConstantData", &Config::ConstantData);
    take("AreaDataV2", &Config::AreaDataV2);
    take("GoogleADData", &Config::GoogleADData);
    take(StaticData::LocalData, &Config::LocalData);
    take("ED", &Config::EconomyData);
    take("BED", &Config::BonunsLevelEconomyData);
    take("LevelManipulationData", &Config::LevelManipulationData);
    take("CoinStoreData", &Config::CoinStoreData);
    take("SpinRewardData", &Config::SpinRewardData);
    take("CoinHarvestData", &Config::CoinHarvestData);
    take("DailyBonusData", &Config::DailyBonusData);
    take("DailyBonus", &Config::DailyBonus);
    take("TalonKarmaData", &Config::TalonKarmaData);
    take("PopupPriorityData", &Config::PopupPriorityData);
    take("AddressableUrls", &Config::AddressableUrls);
    if (!kept.empty())
        AnalyticsSDK::LogException(BadJson(fmt::format("These sections can't be used: {}", fmt::join(kept, ", "))),
                                   "FirebaseConfig.SetData");
}

bool FirebaseConfig::SetData(const std::string& remoteConfigData) try {
    const Json document = Json::Parse(remoteConfigData);
    auto config = MakeShared<FirebaseData::StaticRemoteData>();
    const std::vector<std::string> faults = FromJson(document, *config);
    if (!config->ConstantData) throw BadJson("The remote config has no constants");
    KeepWhatFails(*config, *FirebaseStaticData, faults);
    Made(config->WalletMysteryRewardData);
    if (!config->EventsV2.empty()) config->EventsV2 = EventHelper::ConvertObjectsToEventBaseParamsV2(document["EventsV2"]);
    // No puzzle lies in a pack that ends before it starts.
    config->DaviDailyPuzzles.RemoveWhere([](const auto& pack) { return !pack || pack->start > pack->end; });
    FirebaseStaticData = config;
    return true;
} catch (const std::exception& problem) {
    AnalyticsSDK::LogException(problem, "FirebaseConfig.SetData");
    if (!FileHandler::FileExits(StaticData::DefaultData, StaticData::DefaultData))
        FileHandler::SaveToJSON(*FirebaseStaticData, StaticData::DefaultData, StaticData::DefaultData);
    return false;
}

// ---- What the experiments say ----

static void SetIf(bool hasSay, int& value, int experiment) {
    if (hasSay) value = experiment;
}
static void SetUnlessMinusOne(int& value, int experiment) { SetIf(experiment != -1, value, experiment); }
static void SetIfPositive(int& value, int experiment) { SetIf(experiment > 0, value, experiment); }

void FirebaseConfig::SetRemoteConfigValueFromExperiment() {
    FirebaseData::StaticRemoteData& config = *FirebaseStaticData;
    FirebaseData::Constants& constants = *config.ConstantData;
    SetUnlessMinusOne(constants.CheckPointRewardCoins, GetCheckPointRewardCoins());
    SetUnlessMinusOne(constants.InitialCreditRewardCoins, GetInitialCreditRewardCoins());
    SetUnlessMinusOne(constants.InitialCoins, GetInitialCoins());
    SetIfPositive(constants.DiceUnlockedIndex, GetDiceUnlockIndex());
    SetIfPositive(constants.CrumpedUnlockedIndex, GetSlicerUnlockIndex());
    SetIfPositive(constants.WindMillUnlockedIndex, GetWindmillUnlockIndex());
    SetIfPositive(constants.Plus5CardCounts, GetPlus5CardCounts());
    Replace(config.AreaDataV2, GetAreaData());
    Replace(config.GoogleADData, GetGoogleADData());
    Replace(config.LocalData, GetLocalData());
    Replace(config.SpinRewardData, GetSpinRewardData());
    Replace(config.CoinHarvestData, GetCoinHarvestData());
    Replace(config.DailyBonusData, ExperimentHelper::GetDailyBonusData());
    SetDailyBonusFromExperiment();
    Replace(config.CrateUnlockRewards, GetCrateUnlockRewards());
    Replace(config.LevelManipulationData, GetLevelManipulationData());
    Replace(config.EconomyData, GetEconomyData());
    Replace(config.BonunsLevelEconomyData, GetBonusLevelEconomyData());
    if (auto gift = GetWalletMysteryRewardData(); gift && gift->IgnoreLevels) config.WalletMysteryRewardData = gift;

    // The player would see the crate fall again.
    if (!ServerDataConfig::Player().hasUserViewedKennelCrateDropAnimation)
        SetUnlessMinusOne(constants.KennelCrateDropLevelIndex, GetKennelCrateDropLevelIndex());
    SetUnlessMinusOne(constants.KennelRevealLevelIndex, GetKennelRevealLevelIndex());
    SetUnlessMinusOne(constants.SpinUnlockedIndex, GetSpinUnlockedIndex());
    if (auto show = GetShouldShowkingInWinAnimation()) constants.ShouldShowKingInWinAnimation = *show;
    SetUnlessMinusOne(constants.TaskBuildFTUELevelIndex, GetTaskBuildFTUELevelIndex());
    SetUnlessMinusOne(Made(config.DailyBonusData)->DailyBonusStartIndex, GetDailyBonusStartIndex());
    if (auto show = GetShowAutoPopupAfterTaskFTUE()) constants.ShowAutoPopupAfterTaskFTUE = *show;
    if (auto dice = GetDiceUnlockData()) {
        constants.DiceUnlockedIndex = dice->DiceUnlockedIndex;
        constants.DiceInfinitePowerTimerIndex = dice->DiceInfinitePowerTimerIndex;
        constants.DiceInfinitePowerTime = dice->DiceInfinitePowerTime;
    }
    SetUnlessMinusOne(config.DailyBonusData->Version, GetDailyBonusVersion());
    if (auto tuning = GetPersonlisedLevelTunningData()) {
        constants.MinimumLevelsForPersonalizedTuning = tuning->MinimumLevelsForPersonalizedTuning;
        constants.AnxietyLsiThreshold = tuning->AnxietyLsiThreshold;
        constants.BoredomLsiThreshold = tuning->BoredomLsiThreshold;
        constants.LsiWindow = tuning->LsiWindow;
        constants.InflowPersonalizerDetails = tuning->InflowPersonalizerDetails;
        constants.AnxietyPersonalizerDetails = tuning->AnxietyPersonalizerDetails;
        constants.BoredomPersonalizerDetails = tuning->BoredomPersonalizerDetails;
    }
    Replace(config.VozudChallengeConfig, ExperimentHelper::GetVozudChallengeConfig());
}

void FirebaseConfig::SetDailyBonusFromExperiment() try {
    auto days = GetDailyBonusV2Rewards();
    if (days.empty()) return;
    FirebaseStaticData->DailyBonus = days;
    for (const auto& day : days) {
        day->SetupRewardsByUserType(CurrentUserType);
        day->SetRewardByLevel(ServerDataConfig::CurrentLevelIndex());
    }
} catch (...) {
    AnalyticsSDK::LogException("SetRemoteConfigValueFromExperiment - DailyBonus");
}

// ---- What follows for the player ----

void FirebaseConfig::RestoreData() {
    OnRestoreBegins();
    RestoreBoosterMarkers();

    auto& constants = *FirebaseStaticData->ConstantData;
    auto& record = ServerDataConfig::Player();
    auto area = ServerDataConfig::GetAreaData();
    const bool hasBuilt =
        (area->AreaProgressData && area->AreaProgressData->TotalLoadedObjects > 0) || area->CurrentAreaUnlockedIndex >= 2;
    if (constants.TaskBuildFTUELevelIndex < record.CurrentLevelIndex || hasBuilt) {
        Preferences::SetInt(StaticData::DashboardComplete, 1);
        Preferences::SetInt(StaticData::TaskButton, 1);
    } else if (record.CurrentLevelIndex <= 1) {
        UpdateStartingAmounts();
    }
    OnRestored();
}

// A booster that was unlocked before isn't introduced again. Who stands on its level with what everybody starts with hasn't seen
// it yet.
void FirebaseConfig::RestoreBoosterMarkers() {
    constexpr int startingCount = 3;
    const int level = ServerDataConfig::CurrentLevelIndex();
    auto restore = [&](const char* marker, int unlockedAt, const Shared<ServerDataConfig::PowersData>& stock) {
        const bool isUsed = (stock && stock->Counts != startingCount) || Preferences::GetInt(marker) == 1;
        if (level > unlockedAt || (level == unlockedAt && isUsed)) Preferences::SetInt(marker, 1);
    };
    auto& constants = *FirebaseStaticData->ConstantData;
    restore("DiceUnlocked", constants.DiceUnlockedIndex, ServerDataConfig::DiceData());
    restore("Remove3CardsUnlocked", constants.CrumpedUnlockedIndex, ServerDataConfig::CrumpledData());
    restore("WindMillUnlocked", constants.WindMillUnlockedIndex, ServerDataConfig::WindMillCardData());
}

void FirebaseConfig::CheckAndLogRemoteConfigVersionUpdate() {
    const char* key = Constants::PlayerPrefsKeys::REMOTE_CONFIG_VERSION;
    const int before = Preferences::GetInt(key), now = FirebaseStaticData->ConstantData->ConfigVersion;
    if (before == now) return;
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::REMOTE_CONFIG,
        {.kingdom = before == 0 ? Constants::AnalyticsEvents::FIRST_OPEN : Constants::AnalyticsConstants::UPDATE,
         .family = std::to_string(before),
         .value3 = std::to_string(now)});
    Preferences::SetInt(key, now);
}

Shared<FirebaseData::GoogleAD> FirebaseConfig::AD() { return Instance->FirebaseStaticData->GoogleADData; }

static Shared<FirebaseData::AssetBundleData> CopyAreas(const FirebaseData::AssetBundleData& data) {
    auto copy = MakeShared<FirebaseData::AssetBundleData>();
    copy->Areas = data.Areas;
    return copy;
}

void FirebaseConfig::SetAssetBundleDataCopy(const FirebaseData::AssetBundleData& data) { assetBundleDataCopy_ = CopyAreas(data); }
Shared<FirebaseData::AssetBundleData> FirebaseConfig::GetAssetBundleDataCopy() const { return CopyAreas(*assetBundleDataCopy_); }
