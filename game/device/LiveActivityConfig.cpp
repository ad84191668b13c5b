/*
 * Takes the limits for lock-screen cards from the experiment and keeps one running count of cards
 * shown, so that a cooldown is measured in cards and not in time.
 */
#include "game/device/LiveActivityConfig.h"

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LiveActivityVariableValue.h"

namespace LiveActivityConfig {

static constexpr auto ShowCount = "LiveActivity_ShowCount";
static std::string LastShown(const std::string& eventId) { return "LiveActivity_LastShown_" + eventId; }

// A missing value and an exception both end in the default limits, so callers need no handling of
// their own.
static LiveActivityVariableValue Limits(const char* tag) try {
    const Shared<LiveActivityVariableValue> value = ExperimentHelper::GetLiveActivityValue();
    return value ? *value : LiveActivityVariableValue();
} catch (...) {
    AnalyticsSDK::LogException(tag);
    return {};
}

bool IsEnabled() try { return ExperimentHelper::IsLiveActivityEnabled(); } catch (...) {
    AnalyticsSDK::LogException("LiveActivityConfig.IsEnabled");
    return false;
}

int MinLevel() { return Limits("LiveActivityConfig.MinLevel").MinLevel; }
int CooldownInstances() { return Limits("LiveActivityConfig.CooldownInstances").CooldownInstances; }

// An event shown at count 4 stores 4 and raises the count to 5. With a cooldown of 3 it is due
// again at 7, after two other cards.
bool IsCooldownElapsedForEvent(const std::string& eventId) {
    if (!Preferences::Has(LastShown(eventId))) return true;
    return Preferences::GetInt(ShowCount) - Preferences::GetInt(LastShown(eventId)) >= CooldownInstances();
}

void RecordEventShown(const std::string& eventId) {
    const int count = Preferences::GetInt(ShowCount);
    Preferences::SetInt(LastShown(eventId), count);
    Preferences::SetInt(ShowCount, count + 1);
    Preferences::Save();
}

}
