#include "game/ads/w2e/W2ERecoveryValidator.h"

#include "game/ads/W2ERecoveryDailyData.h"
#include "game/ads/W2ERecoveryRecord.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/ApplicationExitInfo.h"
#include "game/attempt/GameStateManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/W2ERecoveryVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Limits.h"

namespace W2ERecoveryValidator {

using namespace Constants::AnalyticsEvents::W2ERecovery;

static Shared<W2ERecoveryVariableValue> GetW2ERecoveryValue() try {
    if (!ExperimentHelper::W2ERecoveryValue()) ExperimentHelper::LoadW2ERecoveryValueFromCache();
    return ExperimentHelper::W2ERecoveryValue();
} catch (...) {
    AnalyticsSDK::LogException("W2ERecoveryExperimentHelper.GetW2ERecoveryValue");
    return nullptr;
}

double ElapsedMinutes(const W2ERecoveryRecord& record) {
    return TimeSpan(GameClock::UtcNow().Ticks() - record.CreatedAtMs).TotalMinutes();
}

void RollToToday(W2ERecoveryDailyData& counter) {
    const std::string today = GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT);
    if (counter.LastRecoveryDateStr == today) return;
    counter.RecoveriesGrantedToday = 0;
    counter.LastRecoveryDateStr = today;
}

// Where nobody can say why the game ended, the player may have ended it to skip the ad.
static W2ERecoveryValidationResult JudgeExit(const W2ERecoveryRecord& record, const W2ERecoveryVariableValue& rules) {
    const Ref<ApplicationExitInfo> exit = ApplicationExitInfo::Instance;
    if (!exit || !exit->IsPlatformSupported()) return {DENIAL_PLATFORM_NOT_SUPPORTED};
    if (!exit->IsSupported()) return {DENIAL_BELOW_MIN_API};
    if (rules.OsKillReasonCodes.empty()) return {DENIAL_NO_KILL_CODES_CONFIGURED};
    const int reason = exit->GetLastExitReason();
    const int64_t when = exit->GetLastExitTimestampMs();
    const bool isOfEarlierRun = when >= 1 && DateTime::FromUnixMilliseconds(when).Ticks() < record.CreatedAtMs;
    if (reason < 0 || !rules.OsKillReasonCodes.Contains(reason) || isOfEarlierRun) return {DENIAL_NOT_OS_KILL, reason};
    return {};
}

W2ERecoveryValidationResult Validate(const Shared<W2ERecoveryRecord>& record, const Shared<W2ERecoveryDailyData>& counter) try {
    const Shared<W2ERecoveryVariableValue> rules = GetW2ERecoveryValue();
    if (!rules || !rules->IsEnabled) return {DENIAL_FEATURE_DISABLED};
    if (!record || !record->IsActive) return {DENIAL_RECORD_CORRUPTED};
    if (ElapsedMinutes(*record) > rules->RecoveryWindowMinutes) return {DENIAL_WINDOW_EXPIRED};
    if (counter) {
        RollToToday(*counter);
        if (counter->RecoveriesGrantedToday >= rules->MaxRecoveriesPerDay) return {DENIAL_DAILY_CAP_EXCEEDED};
    }
    if (record->Holds(W2ERecoveryRewardType::PlusThreeCards) && !GameStateManager::IsGameStateValid())
        return {DENIAL_NO_SAVE_STATE};
    return JudgeExit(*record, *rules);
} catch (...) {
    AnalyticsSDK::LogException("W2ERecoveryValidator.Validate");
    return {DENIAL_RECORD_CORRUPTED};
}

}
