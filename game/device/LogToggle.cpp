#include "game/device/LogToggle.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Extensions.h"
#include "game/playerdata/ServerDataConfig.h"

void LogToggle(const SceneObject& toggle, const char* setting, bool isOn) {
    const std::string screen = Extensions::GetCurrentScreenName(toggle);
    AnalyticsSDK::Text level, attempt;
    if (screen == "pause") {
        level = std::to_string(ServerDataConfig::CurrentLevelIndex());
        attempt = std::to_string(ServerDataConfig::CurrentLevelAttempts());
    }
    AnalyticsSDK::LogActivityEvent(
        "ui_action", AnalyticsSDK::GetProperties(screen, setting, isOn ? "on" : "off", level, attempt, isOn, {}, "toggle"));
}
