#include "game/specials/pouch/WildRush.h"

#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

namespace WildRush {

int Streak() {
    return std::clamp(ServerDataConfig::Data()->ConstantData->LevelWinStreak, 0, Constants::Size::WILD_RUSH_TIER_COUNT);
}

bool IsUnlocked() {
    return ExperimentHelper::IsWildRushApplicable() &&
           ServerDataConfig::CurrentLevelIndex() > ExperimentHelper::WildRushUnlockLevel();
}

void LogWildRushRankChange(int newRank, int oldRank) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        "wild_rush",
        AnalyticsSDK::GetProperties(newRank != 0 ? "rank_inc" : "rank_dec", {}, {}, {}, {}, newRank, float(oldRank)));
}

}
