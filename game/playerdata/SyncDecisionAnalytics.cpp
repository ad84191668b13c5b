#include "game/playerdata/SyncDecisionAnalytics.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace SyncDecisionAnalytics {

void Log(const std::string& decision, const std::string& reason, int sentBytes, int version, std::optional<int> fullBytes,
         std::optional<float> percent, std::optional<std::string> detail) try {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EVENT,
        AnalyticsSDK::GetProperties(KINGDOM, decision, reason, version < 0 ? "n/a" : std::to_string(version),
                                    AnalyticsSDK::NowText(), sentBytes, percent, detail, fullBytes));
} catch (...) {
    AnalyticsSDK::LogException("SyncDecisionAnalytics.Log");
}

}
