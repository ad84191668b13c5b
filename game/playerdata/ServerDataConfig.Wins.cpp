#include "game/playerdata/ServerDataConfig.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/record/EngagementWinTracking.h"
#include "game/playerdata/record/ServerData.h"
#include "game/social/UserProfileInfo.h"

namespace ServerDataConfig {

namespace {

constexpr int ENGAGEMENT_WIN_WINDOW_DAYS = 7;
constexpr auto DayKey = Constants::DefaultValue::DATE_FORMAT;

std::string Today() { return GameClock::UtcNow().ToText(DayKey); }

}

void RecordLevelWin() try { ++GetEngagementWinData()->DailyWins[Today()]; } catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.RecordLevelWin");
}

Shared<EngagementWinTracking> GetEngagementWinData() {
    auto tracking = Made(Data()->EngagementWinTracking);
    PruneEngagementWinData(*tracking);
    return tracking;
}

void PruneEngagementWinData(EngagementWinTracking& data) try {
    DateTime today = GameClock::UtcNow().Date(), oldest = today.AddDays(-ENGAGEMENT_WIN_WINDOW_DAYS);
    std::erase_if(data.DailyWins, [&](const auto& entry) {
        auto day = DateTime::Parse(entry.first, DayKey);
        return !day || *day < oldest || *day > today;
    });
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.PruneEngagementWinData");
}

int GetLevelsWonInLast7Days() try {
    int wins = 0;
    for (const auto& [day, count] : GetEngagementWinData()->DailyWins)
        if (day != Today()) wins += count;
    return wins;
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.GetLevelsWonInLast7Days");
    return 0;
}

void UpdateWeeklyWins() try {
    auto profile = GetCurrentUserProfileInfo();
    if (CurrentLevelAttempts() == 1) ++profile->FirstTryWins;
    profile->WeeklyWins.AddWin();
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.UpdateWeeklyWins");
}

}
