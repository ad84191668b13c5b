#include "game/social/profile/SocialHandle.h"

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/net/Http.h"
#include "engine/outside/Browser.h"
#include "engine/outside/ShareSheet.h"
#include "game/dashboard/DashboardToast.h"
#include "game/device/AudioManager.h"
#include "game/device/SocialData.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Settings.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/profile/ProfileScreens.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(SocialHandle, Share, OpenURL, OnSupport);

void SocialHandle::LogClick(const char* button, std::optional<std::string> platform) const {
    ProfileScreens::LogAction(Extensions::GetCurrentScreenName(Object()), button, std::move(platform), {}, Words::BUTTON_CLICK);
}

// The click is heard before another app takes the screen.
Task<> SocialHandle::OnButtonClick(std::function<void()> action) {
    AudioManager::Instance->OnButtonClick();
    co_await Seconds(0.15);
    action();
}

void SocialHandle::Share() {
    LogClick(Words::Settings::INVITE);
    Run(OnButtonClick([] {
        const SocialData data = SocialData::Load();
        ShareSheet::Open(data.ShareSubject, Strings::Find(data.ShareMessage), data.GameURL);
        if (const auto& toast = DashboardToast::Instance)
            toast->Run(toast->ShowAbovePopups(Strings::Find("profile_text/invitation_copied")));
    }));
}

void SocialHandle::OpenURL(std::string platform) {
    LogClick(Words::Settings::FOLLOW, platform);
    Run(OnButtonClick([platform] {
        const auto pages = SocialData::Load().SharingPlateforms;
        if (const auto page = std::ranges::find(pages, platform, &SocialMediation::Plateform); page != pages.end())
            Browser::Open(page->URL);
    }));
}

static std::string UserId() { return Preferences::GetText(StaticData::UserUniqueID); }

static void WriteMail() {
    const std::string subject =
        fmt::format("QDM Feedback {} : {} Lvl: {} UID: {}", Hardware::Facts().Platform == "iOS" ? "iOS" : "Android",
                    Device::Facts().AppVersion, ServerDataConfig::CurrentLevelIndex(), UserId());
    Browser::Open("mailto:" + Settings::Text("support_address") + "?subject=" + Http::Escape(subject) + "&body=");
}

void SocialHandle::OnSupport() {
    LogClick(Words::Settings::SUPPORT);
    if (!UserId().empty()) return void(Run(OnButtonClick(WriteMail)));
    // A save brings the player's id.
    ServerConfig::Instance->SaveDataWithAction([handle = Ref(this)](bool) {
        if (handle && handle->IsOn()) handle->Run(OnButtonClick(WriteMail));
    });
}
