#include "game/startup/SplashScreen.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LapserGiftV2VariableValue.h"
#include "game/experiments/LapserGiftVariableValue.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

using namespace Constants::PlayerPrefsKeys;

// Whether a player who comes back after a long time gets a present. The home screen hands it out.

static bool WasAwayFor(int days) {
    return FirebaseData::IsDiceUnlocked() && FirebaseData::IsRemoveCardUnlocked() && FirebaseData::IsWindMillUnlocked() &&
           SessionManager::DaysFromPreviousSession() >= days && !LapserGiftV2Helper::HasClaimedLapserRewardRecently(days);
}

static void SetLapserV1RewardIfEligible() try {
    const auto gift = ExperimentHelper::GetLapserGiftVariableValue();
    if (gift && gift->IsEnabled && WasAwayFor(gift->rld)) Preferences::SetInt(CLAIM_LAPSER_PENDING, 1);
} catch (...) {
    AnalyticsSDK::LogException("SetLapserRewardIfEligible.LapserV1");
}

static void SetLapserV2RewardIfEligible() try {
    const auto gift = ExperimentHelper::GetLapserGiftV2Value();
    const bool isEligible = gift && ExperimentHelper::IsLapserGiftV2Enabled() && WasAwayFor(gift->Rld);
    Preferences::SetInt(IS_LAPSER_V2_SESSION, isEligible);
    int& levelsPlayed = ServerDataConfig::Player().LapserV2LevelsPlayed;
    if (isEligible) {
        levelsPlayed = 0;
        Preferences::SetInt(CLAIM_LAPSER_PENDING, 1);
    } else if (!LapserGiftV2Helper::IsInLapsePeriod()) {
        levelsPlayed = -1;
    }
} catch (...) {
    AnalyticsSDK::LogException("SetLapserRewardIfEligible.LapserV2");
}

void SplashScreen::SetLapserRewardIfEligible() try {
    if (LapserGiftV2Helper::WasLapserV2Session) return;
    if (!ExperimentHelper::IsLapserGiftV2Enabled()) SetLapserV1RewardIfEligible();
    SetLapserV2RewardIfEligible();
} catch (...) {
    AnalyticsSDK::LogException("SetLapserRewardIfEligible");
}
