#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/social/profile/PlayerCard.h"

class ProfileStatsPopupContent;

// The way to a player's card from anywhere on the home screen. The card is loaded when it opens and destroyed when it closes.
class ProfileStatsPopup : public Component {
public:
    static inline Ref<ProfileStatsPopup> Instance;

    void OpenProfileStatsPopup(bool isFromDashboard);
    void OpenOtherUserProfileStatsPopup(const PlayerCard& player);
    void OnCloseButtonClick();
    void TransitionToEditProfile();  // the editor opens the card again when it closes

    // What the editor tells analytics as well
    static void LogProfileChangeNameViewed(bool isFTUE);
    static void LogProfileNameSaved(bool isFTUE);
    static void LogFBConnectClicked();

private:
    void OnCreate() override;
    void EnsureContentLoaded();
    void DimBehindOtherPopup();

    Ref<SceneObject> cover_ = InScene("ProfileCover");
    Ref<ProfileStatsPopupContent> _content;
};
