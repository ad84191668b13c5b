#include "game/experiments/ExperimentHelper.h"

#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/D0OptimisationVariableValue.h"
#include "game/experiments/DailyBonusExperimentValue.h"
#include "game/experiments/IosNotifPromptTimingVariableValue.h"
#include "game/experiments/LapserGiftV2VariableValue.h"
#include "game/experiments/LiveActivityVariableValue.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/experiments/NewUserFlowImprovementVariableValue.h"
#include "game/experiments/NudgeToSaveVariableValue.h"
#include "game/experiments/loading/Slots.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/AppVersion.h"
#include "game/foundation/constants/Versions.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace ExperimentHelper {

static const FirebaseData::StaticRemoteData& RemoteConfig() { return *FirebaseConfig::Instance->FirebaseStaticData; }

// ---- Lives: none for those who began before they were tried, by experiment during the trial, by remote config since ----

static bool BeganBefore(const char* version) { return AppVersion::Parse(GetSafeBaseAppVersion()) < AppVersion::Parse(version); }

static bool MayHaveLives() {
    return !BeganBefore(Constants::VersionInfo::LivesStartVersion) &&
           (_isLifeEnabled || !BeganBefore(Constants::VersionInfo::LivesEndVersion));
}

bool IsLivesApplicable() {
    if (BeganBefore(Constants::VersionInfo::LivesEndVersion)) return MayHaveLives();
    return ValueOr(RemoteConfig().LivesData, &LivesVariableValue::IsEnabled);
}

static void LogNonLiveException(const char* methodName, const std::string& baseAppVersion) {
    static bool isNonLiveExceptionLogged = false;
    if (std::exchange(isNonLiveExceptionLogged, true)) return;
    AnalyticsSDK::LogException(std::runtime_error("no live asking lives rifil"), methodName, baseAppVersion);
}

static int OfLives(const char* methodName, int LivesVariableValue::* member, int otherwise) {
    if (MayHaveLives()) return ValueOr(RemoteConfig().LivesData, member, otherwise);
    LogNonLiveException(methodName, GetSafeBaseAppVersion());
    return otherwise;
}

int LivesRefillCoinCost() { return OfLives("LivesRefillCoinCost", &LivesVariableValue::RefillCoinCost, 5400); }
int LivesRegenTime() {
    const int usual = LivesVariableValue().RegenTime, served = OfLives("LivesRegenTime", &LivesVariableValue::RegenTime, usual);
    return served > 0 ? served : usual;  // or none would ever grow back
}
int GetLivesRewardedOnAdWatch() {
    return std::max(1, OfLives("GetLivesRewardedOnAdWatch", &LivesVariableValue::LivesRewardedOnAdWatch, 1));
}

// ---- The first days ----

Shared<DailyBonusExperimentValue> GetDailyBonusVariableValue() { return _dailyBonusValue.IfApplicable(); }
Shared<ProjectShildValue> GetProjectShildVariableValue() { return _projectShildValue.IfApplicable(); }
Shared<D0OptimisationVariableValue> GetD0OptimisationVariableValue() { return _d0OptimisationValue.IfApplicable(); }
bool ShouldShowDailyBonusOnAppOpen() {
    return ValueOr(GetDailyBonusVariableValue(), &DailyBonusExperimentValue::ShouldShowOnAppStart, true);
}
bool GetDaviNotifPermissionPromptValue() {
    return ValueOr(GetD0OptimisationVariableValue(), &D0OptimisationVariableValue::DaviNotifPermissionPrompt);
}

bool IsNudgeToSaveApplicable() { return bool(_nudgeToSaveValue.IfEnabled()); }
List<int> GetNudgeToSavePopupShowLevels() {
    return ValueOr(_nudgeToSaveValue.Get(), &NudgeToSaveVariableValue::NudgeToSavePopupShowLevels);
}

Shared<NewUserFlowImprovementVariableValue> GetNewUserFlowImprovementVariableValue() {
    return _newUserFlowImprovementVariableValue.IfEnabled();
}

std::optional<int> SkipDashboardTillLevel() {
    const auto flow = GetNewUserFlowImprovementVariableValue();
    return flow ? std::optional(flow->GetSkipDashboardTillLevel()) : std::nullopt;
}

Shared<AutoPopupVariableValue> GetAutoPopupVariableValue() { return RemoteConfig().AutoPopupData; }

// ---- Coming back ----

Shared<LapserGiftVariableValue> GetLapserGiftVariableValue() { return RemoteConfig().LapserGiftData; }

constexpr auto LapserGiftV2Tag = "ExperimentHelper.LoadLapserGiftV2ValueFromCache";
void LoadLapserGiftV2ValueFromCache() { _lapserGiftV2Value.TryReadCache(LapserGiftV2Tag); }
bool IsLapserGiftV2Enabled() { return bool(_lapserGiftV2Value.IfEnabled(LapserGiftV2Tag)); }
Shared<LapserGiftV2VariableValue> GetLapserGiftV2Value() { return _lapserGiftV2Value.Get(LapserGiftV2Tag); }

// ---- Notices of the device ----

bool GetNotifPermissionVariableValue() { return RemoteConfig().ConstantData->IsNotifPermissionEnabled; }

constexpr auto IosNotifPromptTimingTag = "ExperimentHelper.LoadIosNotifPromptTimingValueFromCache";
void LoadIosNotifPromptTimingValueFromCache() { _iosNotifPromptTimingValue.TryReadCache(IosNotifPromptTimingTag); }
bool IsIosNotifPromptTimingEnabled() { return bool(_iosNotifPromptTimingValue.IfEnabled(IosNotifPromptTimingTag)); }
Shared<IosNotifPromptTimingVariableValue> GetIosNotifPromptTimingValue() {
    return _iosNotifPromptTimingValue.Get(IosNotifPromptTimingTag);
}

constexpr auto LiveActivityTag = "ExperimentHelper.LoadLiveActivityValueFromCache";
void LoadLiveActivityValueFromCache() { _liveActivityValue.TryReadCache(LiveActivityTag); }
bool IsLiveActivityEnabled() { return bool(_liveActivityValue.IfEnabled(LiveActivityTag)); }
Shared<LiveActivityVariableValue> GetLiveActivityValue() { return _liveActivityValue.Get(LiveActivityTag); }

}
