#include "game/social/profile/ProfileStatsPopupContent.h"

#include "engine/data/Preferences.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/profile/AvatarWindow.h"
#include "game/social/profile/LeaderboardChangeName.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/widgets/Tooltip.h"

COMPONENT(ProfileStatsPopupContent, OnEditButtonClick, OnAvatarChangePopupUseClick, OnAvatarChangePopupGreyUseClick,
          OnFBLoginButtonClick);

using namespace Constants::Resources::Images::Social;
using namespace ProfileScreens;
namespace Words = Constants::AnalyticsConstants;

static PlayerCard OwnCard() {
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    return {.Level = ServerDataConfig::CurrentLevelIndex(),
            .SignUpDate = Preferences::GetText(Constants::PlayerPrefsKeys::SIGN_UP_DATE),
            .FirstTryWins = profile->FirstTryWins,
            .WeeklyWins = profile->WeeklyWins.ThisWeek(),
            .DailyStreak = ServerDataConfig::GetBestStreak(),
            .AreasCompleted = ServerDataConfig::CurrentAreaUnlockedIndex() - 1,
            .PodiumFinishes = profile->LeaderboardWins};
}

void ProfileStatsPopupContent::OpenProfileStatsPopup(bool isFromDashboard) try {
    Open(true, OwnCard());
    LogViewed(Words::Home::PROFILE);
    bool& hasSeenSocialFTUI = ServerDataConfig::Player().hasSeenSocialFTUI;
    if (hasSeenSocialFTUI) return;
    OpenEditNamePopup();
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::FTUE,
        {.kingdom = Words::Home::PROFILE, .phylum = isFromDashboard ? Words::Home::DASHBOARD : Words::VOZUD_CHALLENGE});
    hasSeenSocialFTUI = true;
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopupContent.OpenProfileStatsPopup");
}

void ProfileStatsPopupContent::OpenOtherUserProfileStatsPopup(const PlayerCard& player) try { Open(false, player); } catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopupContent.OpenOtherUserProfileStatsPopup");
}

void ProfileStatsPopupContent::Open(bool isCurrentUser, const PlayerCard& player) {
    AudioManager::Instance->OnPopupOpenSound(0);
    ProfileScreens::Open(Object());
    RenderProfileStatsPopup(isCurrentUser, player);
}

void ProfileStatsPopupContent::RenderProfileStatsPopup(bool isCurrentUser, const PlayerCard& player) try {
    if (isCurrentUser)
        look_->ShowOwn();
    else
        look_->Show(player.Look);
    if (!player.Photo.empty()) look_->ShowPhoto(player.Photo);
    EditButton->SetActive(isCurrentUser);

    using InterfaceData::SetTexts;
    SetTexts(ProfileStatsLevels, player.Level);
    SetTexts(ProfileStatsJoinDate, Extensions::FormatDateMMyyyy(player.SignUpDate));
    SetTexts(ProfileStatsFirstTryWins, player.FirstTryWins);
    SetTexts(ProfileStatsWeeklyWins, player.WeeklyWins);
    SetTexts(ProfileStatsDailyStreak, player.DailyStreak);
    SetTexts(ProfileStatsAreasCompleted, player.AreasCompleted);
    SetTexts(ProfileStatsTotalWins, player.Level - 1);
    SetTexts(ProfileStatsLeaderBoardPodiumFinishes, player.PodiumFinishes);
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopupContent.RenderProfileStatsPopup");
}

void ProfileStatsPopupContent::OnEditButtonClick() {
    // The editor may still be closing behind the card.
    if (!IsOnTop(Object()) || ProcessConfig::Instance->IsPopupProcessing) return;
    LogAction(Extensions::GetCurrentScreenName(Object()), Words::Home::EDIT_PROFILE);
    Closing::Click();
    ProfileStatsPopup::Instance->TransitionToEditProfile();
    LogViewed(Words::Home::EDIT_PROFILE);
}

void ProfileStatsPopupContent::OnCloseButtonClick() try {
    Closing::Click();
    Closing::CloseSound(0);
    Close(Object());
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopupContent.OnCloseButtonClick");
}

// ---- The first visit ----

void ProfileStatsPopupContent::OpenEditNamePopup() try {
    const std::string name = ServerDataConfig::GetUserName();
    EditNamePopupForFTUI->Initialize(
        name, [this](const std::string& chosen) { EditNamePopupContinueAction(chosen); },
        [this, name] { EditNamePopupContinueAction(name); });
    EditNamePopupForFTUI->Open([] { ProfileStatsPopup::LogProfileChangeNameViewed(true); });
} catch (...) {
    AnalyticsSDK::LogException("ProfileStatsPopupContent.OpenEditNamePopup");
}

void ProfileStatsPopupContent::EditNamePopupContinueAction(const std::string& userName) {
    SetUserName(userName);
    ServerConfig::Instance->SaveLocalData();
    EventDelegatesManager::PublishProfileUpdate();
    ProfileStatsPopup::LogProfileNameSaved(true);
    Close(EditNamePopupForFTUI->Object(), [self = Ref(this)] {
        if (self) self->OpenAvatarChangePopup();
    });
}

void ProfileStatsPopupContent::OpenAvatarChangePopup() {
    AvatarChangePopupForFTUIFConnect->SetActive(!IsSignedIn());
    SetupAvatarWindow();
    AvatarChangePopupForFTUI->Get<ZovoraziPopup>()->SetButton([this] { AvatarChangePopupClose(); });
    ProfileScreens::Open(AvatarChangePopupForFTUI);
    LogViewed(Words::Home::CHANGE_AVATAR, Words::Home::PROFILE, "ftue");
}

void ProfileStatsPopupContent::SetupAvatarWindow() {
    SelectedAvatarId = ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID;
    SetUseButtonVisibility(!SelectedAvatarId.empty() && SelectedAvatarId != DEFAULT_AVATAR);
    avatarWindow->Init(SelectedAvatarId, HasSocialPhoto(), [this](const std::string& id) {
        SelectedAvatarId = id;
        LogAction(Words::Home::CHANGE_AVATAR, Words::Home::AVATAR_SELECTED, id == FB_AVATAR ? Words::Home::FB_PROFILE : id);
        SetUseButtonVisibility(true);
    });
}

void ProfileStatsPopupContent::SetUseButtonVisibility(bool isVisible) {
    AvatarChangePopupForFTUIGreenUse->SetActive(isVisible);
    AvatarChangePopupForFTUIGreyUse->SetActive(!isVisible);
}

void ProfileStatsPopupContent::OnAvatarChangePopupUseClick() {
    if (!IsOnTop(AvatarChangePopupForFTUI)) return;
    Closing::Click();
    ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID = SelectedAvatarId;
    ServerConfig::Instance->SaveLocalData();
    EventDelegatesManager::PublishProfileUpdate();
    LogAction(Words::Home::CHANGE_AVATAR, Words::Home::USE_AVATAR);
    AvatarChangePopupClose();
}

void ProfileStatsPopupContent::OnAvatarChangePopupGreyUseClick() {
    AvatarChangePopupForFTUIToast->PointAt(*AvatarChangePopupForFTUIGreyUse);
    AvatarChangePopupForFTUIToast->Show();
}

void ProfileStatsPopupContent::OnFBLoginButtonClick() { ConnectToFacebook(); }

void ProfileStatsPopupContent::AvatarChangePopupClose() {
    if (IsOnTop(AvatarChangePopupForFTUI)) Close(AvatarChangePopupForFTUI);
}
