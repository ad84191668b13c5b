#include "game/playerdata/SyncDecisionAnalytics.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace SyncDecisionAnalytics {

void Log(const std::string& decision, const std::string& reason, int sentBytes, int version, std::optional<int> fullBytes,
         std::optional<float> percent, std::optional<std::string> detail) try {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT, {.kingdom = KINGDOM,
                                                                           .phylum = decision,
                                                                           .analyticsClass = reason,
                                                                           .order = version < 0 ? "n/a" : std::to_string(version),
                                                                           .family = AnalyticsSDK::NowText(),
                                                                           .value = sentBytes,
                                                                           .value2 = percent,
                                                                           .value3 = detail,
                                                                           .totalValue = fullBytes});
} catch (...) {
    AnalyticsSDK::LogException("SyncDecisionAnalytics.Log");
}

}
