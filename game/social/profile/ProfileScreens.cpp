#include "game/social/profile/ProfileScreens.h"

#include "engine/data/Preferences.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/profile/EditProfile.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/social/profile/ProfileStatsPopupContent.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"
#include "game/social/signin/LoginConfig.h"

namespace Events = Constants::AnalyticsEvents;

namespace ProfileScreens {

void Open(const Ref<SceneObject>& popup, std::function<void()> onComplete) {
    popup->Get<ZovoraziPopup>()->CustomOverlay = popup->Parent()->Find("Overlay");
    Extends::OpenPopup(popup, std::move(onComplete));
}

void Close(const Ref<SceneObject>& popup, std::function<void()> onComplete) { Extends::ClosePopup(popup, std::move(onComplete)); }

void CloseForNext(const Ref<SceneObject>& popup) { Extends::ClosePopup(popup, nullptr, false); }

bool IsOnTop(const Ref<SceneObject>& popup) {
    return !StackExtension::IsNullable() && StackManager::Instance->PeekScreen() == popup;
}

void OnClick(const Ref<Button>& button, std::function<void()> action) {
    InterfaceData::SetEvents(button, [action = std::move(action)] {
        Closing::Click();
        action();
    });
}

bool IsSignedIn() { return HasSocialPhoto() || AppleLogin::IsSignedIn(); }
bool HasSocialPhoto() { return FBLogin::IsSignedIn() || GoogleLogin::IsSignedIn(); }

void ConnectToFacebook() {
    ProfileStatsPopup::LogFBConnectClicked();
    FBLogin::LogIn(true);
    LoginConfig::isLoginTriedFromProfile = true;
}

void SetUserName(const std::string& name) {
    if (name != ServerDataConfig::GetUserName()) ++ServerDataConfig::Player().UserNameChangeCount;
    ServerConfig::Instance->LoginData.Name = name;
    ServerDataConfig::Data()->UserProfileData->UserName = name;
    Preferences::SetText(StaticData::GuestUserName, name);
}

void LogAction(Word kingdom, Word phylum, Word analyticsClass, Word order, Word value3) {
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION,
        {.kingdom = kingdom, .phylum = phylum, .analyticsClass = analyticsClass, .order = order, .value3 = value3});
}

void LogViewed(Word kingdom, Word phylum, Word analyticsClass, Word order) {
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED,
                                   {.kingdom = kingdom, .phylum = phylum, .analyticsClass = analyticsClass, .order = order});
}

// ---- The back key ----

static void LikeItsCloseButton(const Ref<SceneObject>& screen) {
    Closing::Click();
    screen->Get<ZovoraziPopup>()->BtnEvents();
}

// The choice of the first avatar has the card's tag too.
static void CloseCard(const Ref<SceneObject>& screen) {
    if (screen->Get<ProfileStatsPopupContent>())
        Closing::Call<&ProfileStatsPopup::OnCloseButtonClick>();
    else
        LikeItsCloseButton(screen);
}

static void CancelEditing(const Ref<SceneObject>& screen) { screen->Get<EditProfile>()->OnCancelButton(); }

ENLIST(Closing::Ways, {Constants::Tags::PROFILE_STATS, Closing::WhenShown, CloseCard});
ENLIST(Closing::Ways, {Constants::Tags::EDIT_PROFILE, Closing::WhenShown, CancelEditing});
ENLIST(Closing::Ways, {"ProfileQuestion", Closing::WhenShown, LikeItsCloseButton});

}
