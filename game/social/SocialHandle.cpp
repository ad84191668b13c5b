#include "game/social/SocialHandle.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/net/Http.h"
#include "engine/outside/Browser.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Settings.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(SocialHandle, OnSupport);

static std::string UserId() { return Preferences::GetText("user_unique_id"); }

void SocialHandle::OnSupport() {
    AnalyticsSDK::LogActivityEvent("ui_action", AnalyticsSDK::GetProperties(Extensions::GetCurrentScreenName(Object()), "support",
                                                                            {}, {}, {}, {}, {}, "button_click"));
    if (!UserId().empty()) return void(Run(WriteMail()));
    // A save brings the player's id.
    ServerConfig::Instance->SaveDataWithAction([handle = Ref(this)](bool) {
        if (handle && handle->IsOn()) handle->Run(handle->WriteMail());
    });
}

Task<> SocialHandle::WriteMail() {
    AudioManager::Instance->OnButtonClick();
    co_await Seconds(0.15);
    const std::string subject =
        fmt::format("QDM Feedback {} : {} Lvl: {} UID: {}", Hardware::Facts().Platform == "iOS" ? "iOS" : "Android",
                    Device::Facts().AppVersion, ServerDataConfig::CurrentLevelIndex(), UserId());
    Browser::Open("mailto:" + Settings::Text("support_address") + "?subject=" + Http::Escape(subject) + "&body=");
}
