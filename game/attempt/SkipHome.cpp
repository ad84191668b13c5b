#include "game/attempt/SkipHome.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"

namespace SkipHome {

bool IsDue() { return ServerDataConfig::CurrentLevelIndex() <= ExperimentHelper::SkipDashboardTillLevel().value_or(1); }

void MakeUpForIt() {
    namespace Words = Constants::AnalyticsConstants;
    RewardController::GrantPendingReward();
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::LEVEL_START,
        AnalyticsSDK::InLevel({.kingdom = Words::AUTO_LEVEL_START, .phylum = Words::DASHBOARD_SKIP}));
}

}
