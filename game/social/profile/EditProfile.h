#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/social/look/Look.h"

class AvatarWindow;
class BadgeWindow;
class Button;
class ConfirmationPopup;
class FrameWindow;
class LeaderboardChangeName;
class NameStyleWindow;
class PlayerLook;

// One of the editor's tabs.
//   logged  its name for analytics
class EditProfileTab : public Component {
public:
    Setting<std::string> logged{"logged"};

    void Init(std::function<void(bool isSelected)> onToggle);
    void Toggle(bool isSelected);

private:
    Ref<SceneObject> UnselectedBG = InScene("UnselectedBG"), SelectedBG = InScene("SelectedBG");
    std::function<void(bool)> OnToggle;
};

// Where players try on avatars, frames, name styles and badges, and change their name. Nothing reaches the record until they
// save.
class EditProfile : public Component {
public:
    void OnSaveButtonClick();
    void OnCancelButton();  // asks first when something would be lost
    bool IsAnyProfileDataChange() const;

private:
    void OnEnable() override;

    void SetupTabs();
    void SetupWindows();
    void SetupNameStyleWindow();
    void SetupChangeNameWindow();
    void SetupQuitEditingPopup();
    std::function<void(const std::string&)> Trying(std::string Look::* piece);
    void UpdateProfile();

    void OnEditNameButtonClick();
    void CloseChangeNamePopup();
    void CloseEditProfile();

    Refs<EditProfileTab> tabs = InScene("Tabs/*");
    Refs<SceneObject> pages = InScene("Pages/*");  // in the same order
    Ref<AvatarWindow> avatars = InScene("AvatarWindow");
    Ref<FrameWindow> frames = InScene("FrameWindow");
    Ref<NameStyleWindow> nameStyles = InScene("NameStyleWindow");
    Ref<BadgeWindow> badges = InScene("BadgeWindow");
    Ref<LeaderboardChangeName> changeNamePopup = InScene("ChangeUserName");
    Ref<ConfirmationPopup> quitEditingConfirmationPopup = InScene("QuitEditing");
    Ref<PlayerLook> preview = InScene("Player");
    Ref<Button> editNameButton = InScene("EditNameButton"), saveEnabledButton = InScene("SaveBtn");
    Ref<SceneObject> editNameIcon = InScene("EditNameIcon"), saveDisabledButton = InScene("GreySaveBtn");

    Look selected;  // the working copy
};
