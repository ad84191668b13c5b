#include "game/social/profile/ProfileStatsPopup.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/PopupManager.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/profile/ProfileStatsPopupContent.h"

COMPONENT(ProfileStatsPopup);

using namespace ProfileScreens;
namespace Words = Constants::AnalyticsConstants;

void ProfileStatsPopup::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
    Extends::OnPopupOpens.Add(this, &ProfileStatsPopup::DimBehindOtherPopup);
}

// The scene's dimming lies below the profile, which would stay bright and take taps behind what a sign-in has to tell.
void ProfileStatsPopup::DimBehindOtherPopup() {
    if (StackExtension::IsNullable()) return;
    const StackManager& screens = *StackManager::Instance;
    const Ref<ZovoraziPopup> popup = screens.PeekScreen()->Get<ZovoraziPopup>();
    if (!popup || (popup->CustomOverlay && popup->CustomOverlay != cover_)) return;
    const bool isProfileOpen = std::ranges::any_of(screens.Stacks, [](const Ref<SceneObject>& screen) {
        return StackExtension::IsContain(screen, Constants::Tags::PROFILE_STATS) ||
               StackExtension::IsContain(screen, Constants::Tags::EDIT_PROFILE);
    });
    popup->CustomOverlay = isProfileOpen ? cover_ : nullptr;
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
    Open(DashboardSceneReferences::Instance->EditProfile);
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopup.TransitionToEditProfile");
}

void ProfileStatsPopup::LogProfileChangeNameViewed(bool isFTUE) {
    LogViewed(Words::Home::EDIT_PROFILE, Words::Home::CHANGE_NAME, isFTUE ? "ftue" : Words::MANUAL);
}

void ProfileStatsPopup::LogProfileNameSaved(bool isFTUE) {
    LogAction(Words::Home::EDIT_PROFILE, Words::Home::PROFILE_NAME_CONTINUE, isFTUE ? "ftue" : Words::MANUAL, {},
              ServerDataConfig::GetUserName());
}

void ProfileStatsPopup::LogFBConnectClicked() { LogAction(Words::Home::CHANGE_AVATAR, Words::Home::FB_CONNECT); }
