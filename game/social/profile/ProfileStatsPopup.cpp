#include "game/social/profile/ProfileStatsPopup.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/PopupManager.h"
#include "game/social/profile/EditProfile.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/profile/ProfileStatsPopupContent.h"

COMPONENT(ProfileStatsPopup);

using namespace ProfileScreens;

void ProfileStatsPopup::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

void ProfileStatsPopup::EnsureContentLoaded() try {
    if (!_content) {
        const auto root = PopupManager::Instance->InstantiateLazyPopup(PopupManager::PopupId::ProfileStatsPopup, Object());
        if (!root) throw std::runtime_error("Failed to load the template of the profile card");
        _content = root->Get<ProfileStatsPopupContent>();
        if (!_content) {
            SceneObject::Destroy(root);
            throw std::runtime_error("ProfileStatsPopupContent is missing on the profile card");
        }
    }
    PopupManager::Instance->RegisterLazyInstance(_content->Object());
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopup.EnsureContentLoaded");
}

void ProfileStatsPopup::OpenProfileStatsPopup(bool isFromDashboard) {
    EnsureContentLoaded();
    if (_content) _content->OpenProfileStatsPopup(isFromDashboard);
}

void ProfileStatsPopup::OpenOtherUserProfileStatsPopup(const PlayerCard& player) {
    EnsureContentLoaded();
    if (_content) _content->OpenOtherUserProfileStatsPopup(player);
}

void ProfileStatsPopup::OnCloseButtonClick() {
    if (_content) _content->OnCloseButtonClick();
}

void ProfileStatsPopup::TransitionToEditProfile() try {
    if (!_content) return;
    PopupManager::Instance->UnregisterLazyInstance(_content->Object());
    CloseForNext(_content->Object());
    Open(EditProfilePopup->Object());
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopup.TransitionToEditProfile");
}

void ProfileStatsPopup::LogProfileChangeNameViewed(bool isFTUE) {
    LogViewed("edit_profile", "change_name", isFTUE ? "ftue" : "manual");
}

void ProfileStatsPopup::LogProfileNameSaved(bool isFTUE) {
    LogAction("edit_profile", "profile_name_continue", isFTUE ? "ftue" : "manual", {}, ServerDataConfig::GetUserName());
}

void ProfileStatsPopup::LogFBConnectClicked() { LogAction("change_avatar", "fb_connect"); }
