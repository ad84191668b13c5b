/*
 * Runs the profile editor on a working copy of the player's look. OnEnable takes the copy, then
 * sets up tabs, pickers and popups; each choice goes through a setter made by Trying, which
 * changes one piece of the copy and redraws the preview and the save buttons. OnSaveButtonClick
 * writes the copy to the record, while leaving without saving simply drops it. Both ways end in
 * CloseEditProfile, which returns to the stats popup.
 */
#include "game/social/profile/EditProfile.h"

#include "engine/data/Log.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/ConfirmationPopup.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/profile/AvatarWindow.h"
#include "game/social/profile/BadgeWindow.h"
#include "game/social/profile/FrameWindow.h"
#include "game/social/profile/LeaderboardChangeName.h"
#include "game/social/profile/NameStyleWindow.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/profile/ProfileStatsPopup.h"

COMPONENT(EditProfileTab);
COMPONENT(EditProfile);

using namespace ProfileScreens;
namespace Words = Constants::AnalyticsConstants;

static constexpr auto Kingdom = Words::Home::EDIT_PROFILE;

// The callback is stored before the first Toggle, so switching the tab off here also hides its
// page.
void EditProfileTab::Init(std::function<void(bool)> onToggle) {
    OnToggle = std::move(onToggle);
    Toggle(false);
    OnClick(Get<Button>(), [this] { Toggle(true); });
}

// The callback hears of both states, even if the tab was already in the one asked for.
void EditProfileTab::Toggle(bool isSelected) try {
    SelectedBG->SetActive(isSelected);
    UnselectedBG->SetActive(!isSelected);
    if (OnToggle) OnToggle(isSelected);
} catch (...) {
    AnalyticsSDK::LogException("EditProfileTab.Toggle");
}

// ---- Opening ----

void EditProfile::OnEnable() {
    // Taken anew each time the editor is enabled, so choices left unsaved earlier don't come back.
    selected = Look::Own();
    const bool canRename = ServerDataConfig::UserNameChangeCount() < Constants::Size::USER_NAME_CHANGE_LIMIT;
    editNameIcon->SetActive(canRename);
    editNameButton->SetInteractable(canRename);
    OnClick(editNameButton, [this] { OnEditNameButtonClick(); });

    SetupTabs();
    SetupWindows();
    SetupChangeNameWindow();
    SetupQuitEditingPopup();
    UpdateProfile();
    // SetupTabs has left each tab's page switched off. The first one opens only now, when the
    // pickers have their selection and the preview is drawn.
    tabs[0]->Toggle(true);
    OnClick(saveEnabledButton, [this] {
        if (IsOnTop(Object())) OnSaveButtonClick();
    });
}

void EditProfile::SetupTabs() {
    for (int i = 0; i < tabs.Count(); ++i)
        tabs[i]->Init([this, i](bool isSelected) {
            // A tab that is switched off hides its page and stops at the next line. That ends the
            // recursion: tapping the second tab switches the others off, and none of them switches
            // anything in turn.
            pages[i]->SetActive(isSelected);
            if (!isSelected) return;
            LogAction(Kingdom, Words::TOGGLE, tabs[i]->logged.Get());
            for (const auto& other : tabs)
                if (other != tabs[i]) other->Toggle(false);
        });
}

// Makes a setter for one field of the working copy, chosen by a pointer to member.
// Trying(&Look::BadgeID), for instance, gives a function that stores its argument in
// selected.BadgeID and refreshes the screen. It holds this, so it must not be called after the
// editor is gone.
std::function<void(const std::string&)> EditProfile::Trying(std::string Look::* piece) {
    return [this, piece](const std::string& value) {
        selected.*piece = value;
        UpdateProfile();
    };
}

void EditProfile::SetupWindows() try {
    // Only a signed-in player without a photo loses the photo tile. A guest keeps it, because
    // there it leads to the sign-in.
    const bool isWithoutPhoto = IsSignedIn() && !HasSocialPhoto();
    avatars->Init(selected.AvatarID, !isWithoutPhoto, Trying(&Look::AvatarID));
    // A tap on a locked frame is logged like any other, but the working copy keeps its frame.
    frames->Init(selected.FrameID, [choose = Trying(&Look::FrameID)](const std::string& id, bool isLocked) {
        LogAction(Kingdom, Words::Home::FRAME_SELECTED, id, isLocked ? Words::LOCKED : Words::UNLOCKED);
        if (!isLocked) choose(id);
    });
    badges->Init(selected.BadgeID, Trying(&Look::BadgeID));
    SetupNameStyleWindow();
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.SetupWindows");
}

void EditProfile::SetupNameStyleWindow() try { nameStyles->Init(selected.NameStyleID, Trying(&Look::NameStyleID)); } catch (...) {
    AnalyticsSDK::LogException("EditProfile.SetupNameStyleWindow");
}

void EditProfile::UpdateProfile() try {
    preview->ShowPreview(selected);
    nameStyles->UpdateName(selected.UserName);
    // Both buttons follow a comparison with the saved look, not a record of taps. Whoever tries
    // another frame and then goes back to the old one gets the grey button again.
    saveEnabledButton->Object().SetActive(IsAnyProfileDataChange());
    saveDisabledButton->SetActive(!IsAnyProfileDataChange());
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.UpdateProfile");
}

bool EditProfile::IsAnyProfileDataChange() const { return selected != Look::Own(); }

// ---- The name ----

void EditProfile::SetupChangeNameWindow() try {
    const auto onNameChange = [this](const std::string& name) {
        // The popup closes first; the new name then goes only into the working copy, and is saved
        // or dropped with the rest.
        CloseChangeNamePopup();
        Trying (&Look::UserName)(name);
    };
    // The field starts empty and doesn't show the present name.
    changeNamePopup->Initialize("", onNameChange, [this] { CloseChangeNamePopup(); });
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.SetupChangeNameWindow");
}

void EditProfile::OnEditNameButtonClick() try {
    // A tap that arrives while another screen lies on top is ignored.
    if (!IsOnTop(Object())) return;
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    changeNamePopup->Open([] { ProfileStatsPopup::LogProfileChangeNameViewed(false); });
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.OnEditNameButtonClick");
}

void EditProfile::CloseChangeNamePopup() try {
    Closing::CloseSound(0.15f);
    Close(changeNamePopup->Object());
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.CloseChangeNamePopup");
}

// ---- Leaving ----

void EditProfile::OnSaveButtonClick() try {
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    // The record is filled and saved before the update is published, so that listeners who read it
    // find the new look.
    profile->AvatarID = selected.AvatarID;
    profile->FrameID = selected.FrameID;
    profile->BadgeID = selected.BadgeID;
    profile->NameStyleID = selected.NameStyleID;
    // The comparison has to come before SetUserName, or the old name would no longer be there to
    // compare with.
    if (selected.UserName != ServerDataConfig::GetUserName()) ProfileStatsPopup::LogProfileNameSaved(false);
    SetUserName(selected.UserName);
    ServerConfig::Instance->SaveLocalData();
    EventDelegatesManager::PublishProfileUpdate();
    LogAction(Kingdom, Words::Home::SAVE_PROFILE);
    CloseEditProfile();
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.OnSaveButtonClick");
}

void EditProfile::OnCancelButton() try {
    Closing::Click();
    LogAction(Kingdom, Words::Home::BACK_BUTTON);
    Log::Info("M-SOC-> oncancel: {}", IsAnyProfileDataChange());
    // With nothing to lose the editor closes at once, without the question.
    if (!IsAnyProfileDataChange()) return CloseEditProfile();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Open(quitEditingConfirmationPopup->Object());
    LogViewed(Kingdom, Words::Home::QUIT_EDITING);
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.OnCancelButton");
}

void EditProfile::SetupQuitEditingPopup() try {
    const Ref<SceneObject> question = quitEditingConfirmationPopup->Object();
    const auto answer = [this, question](bool isSave) {
        // Once an answer has closed the question, a second tap on either button does nothing.
        if (!IsOnTop(question)) return;
        isSave ? OnSaveButtonClick() : CloseEditProfile();
        LogAction(Kingdom, Words::Home::QUIT_EDITING, isSave ? Words::Home::SAVE : "quit");
    };
    quitEditingConfirmationPopup->Init([answer] { answer(true); }, [answer] { answer(false); }, nullptr);
    // The question's own close button takes away only the question; the editor and the unsaved
    // choices stay.
    question->Get<ZovoraziPopup>()->SetButton([question] {
        if (!IsOnTop(question)) return;
        Closing::CloseSound();
        Close(question);
    });
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.SetupQuitEditingPopup");
}

void EditProfile::CloseEditProfile() try {
    // The question lies above the editor, so it has to go first when the answer came from there.
    // From the save button or an unchanged editor it isn't on, and this step is skipped.
    if (quitEditingConfirmationPopup->IsOn()) Close(quitEditingConfirmationPopup->Object());
    CloseForNext(Object());
    ProfileStatsPopup::Instance->OpenProfileStatsPopup(true);
} catch (...) {
    AnalyticsSDK::LogException("EditProfile.CloseEditProfile");
}
