#include "game/match/LevelEvents.h"

#include <fmt/format.h>

#include "engine/data/DateTime.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/ServerDataConfig.h"

namespace Events = Constants::AnalyticsEvents;

void LevelEvents::Log(const char* event, const char* kingdom, const Details& details) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        event, AnalyticsSDK::GetProperties(
                   kingdom, details.phylum, details.analyticsClass, ServerDataConfig::LevelIndexForAnalytics(),
                   ServerDataConfig::LevelAttemptsForAnalytics(), details.value, details.value2, details.value3));
}

void LevelEvents::LogMove(const char* kingdom, const Details& details) { Log(Events::GAME_MOVE, kingdom, details); }
void LevelEvents::LogAction(const char* kingdom, const Details& details) { Log(Events::GAME_ACTION, kingdom, details); }

void LevelEvents::LogTrouble(const char* where, const std::string& what, std::optional<std::string> family,
                             std::optional<int> value, std::optional<std::string> value3) {
    AnalyticsSDK::LogActivityEvent(Events::DEV_EXCEPTION_EVENT,
                                   AnalyticsSDK::GetProperties(where, "Exception", what, AnalyticsSDK::NowText(),
                                                               std::move(family), value, {}, std::move(value3)));
}

Task<> LevelEvents::WaitWhile(std::function<bool()> goesOn, float patience, std::function<void(const std::string& waited)> tell) {
    float waited = 0;
    bool isTold = false;
    while (goesOn()) {
        waited += Clock::Delta();
        if (waited > patience && !std::exchange(isTold, true)) tell(fmt::format("{}", waited));
        co_await NextFrame();
    }
}
