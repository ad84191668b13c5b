/*
 * Reports a switched setting as a single UI_ACTION event that tells the screen, the setting and
 * the new state.
 */
#include "game/device/LogToggle.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"

namespace Words = Constants::AnalyticsConstants;

void LogToggle(const SceneObject& toggle, const char* setting, bool isOn, std::string state) {
    // A state with a name of its own replaces only the on or off text; the event's value still
    // carries isOn.
    if (state.empty()) state = isOn ? Words::Settings::ON : Words::Settings::OFF;
    const std::string screen = Extensions::GetCurrentScreenName(toggle);
    // Both are filled in on the pause screen alone, where a level is under way. From other screens
    // they go out as constructed, so those reports are not tied to a level.
    AnalyticsSDK::Text level, attempt;
    if (screen == Words::ScreenName::PAUSE) {
        level = std::to_string(ServerDataConfig::CurrentLevelIndex());
        attempt = std::to_string(ServerDataConfig::CurrentLevelAttempts());
    }
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = screen,
                                                                           .phylum = setting,
                                                                           .analyticsClass = state,
                                                                           .order = level,
                                                                           .family = attempt,
                                                                           .value = isOn,
                                                                           .value3 = Words::TOGGLE});
}
