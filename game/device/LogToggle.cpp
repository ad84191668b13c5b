#include "game/device/LogToggle.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Extensions.h"
#include "game/playerdata/ServerDataConfig.h"

void LogToggle(const SceneObject& toggle, const char* setting, bool isOn, std::string state) {
    if (state.empty()) state = isOn ? "on" : "off";
    const std::string screen = Extensions::GetCurrentScreenName(toggle);
    AnalyticsSDK::Text level, attempt;
    if (screen == "pause") {
        level = std::to_string(ServerDataConfig::CurrentLevelIndex());
        attempt = std::to_string(ServerDataConfig::CurrentLevelAttempts());
    }
    AnalyticsSDK::LogActivityEvent("ui_action",
                                   AnalyticsSDK::GetProperties(screen, setting, state, level, attempt, isOn, {}, "toggle"));
}
