/*
 * Sends what happens in a level to analytics and watches for waits that take too long. Moves and
 * actions pass through Log, which adds the level's context, while LogTrouble reports straight to
 * AnalyticsSDK. WaitWhile sends nothing by itself but hands the time to its caller's function,
 * which can then report it.
 */
#include "game/match/LevelEvents.h"

#include <fmt/format.h>

#include "engine/data/DateTime.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace Events = Constants::AnalyticsEvents;

void LevelEvents::Log(const char* event, const char* kingdom, const Details& details) {
    // InLevel builds the event from the kingdom and the details; a detail that was left out is
    // passed on as an empty optional.
    VezavOrerezAnalytics::LogActivityWithEocFallback(event, AnalyticsSDK::InLevel({.kingdom = kingdom,
                                                                                   .phylum = details.phylum,
                                                                                   .analyticsClass = details.analyticsClass,
                                                                                   .value = details.value,
                                                                                   .value2 = details.value2,
                                                                                   .value3 = details.value3}));
}

void LevelEvents::LogMove(const char* kingdom, const Details& details) { Log(Events::GAME_MOVE, kingdom, details); }
void LevelEvents::LogAction(const char* kingdom, const Details& details) { Log(Events::GAME_ACTION, kingdom, details); }

void LevelEvents::LogTrouble(const char* where, const std::string& what, std::optional<std::string> family,
                             std::optional<int> value, std::optional<std::string> value3) {
    // InLevel takes no part here, so a caller that wants details of the level in the report must
    // put them into the family or the values.
    AnalyticsSDK::LogActivityEvent(Events::DEV_EXCEPTION_EVENT, {.kingdom = where,
                                                                 .phylum = "Exception",
                                                                 .analyticsClass = what,
                                                                 .order = AnalyticsSDK::NowText(),
                                                                 .family = std::move(family),
                                                                 .value = value,
                                                                 .value3 = std::move(value3)});
}

// The functions are taken by value, because the coroutine goes on after the call and must keep its
// own copies.
Task<> LevelEvents::WaitWhile(std::function<bool()> goesOn, float patience, std::function<void(const std::string& waited)> tell) {
    float waited = 0;
    bool isTold = false;
    // The condition is asked before the first frame, so something already over costs no wait.
    while (goesOn()) {
        waited += Clock::Delta();
        // Patience 1 with frames of 0.5 seconds calls tell on the third pass, with "1.5", since
        // exactly 1 is not yet too long. The flag keeps it to one call, and the wait itself goes
        // on until the condition ends.
        if (waited > patience && !std::exchange(isTold, true)) tell(fmt::format("{}", waited));
        co_await NextFrame();
    }
}
