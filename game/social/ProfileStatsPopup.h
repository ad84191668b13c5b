#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/social/EditProfile.h"

// A player's profile card.
class ProfileStatsPopup : public Component {
public:
    static inline Ref<ProfileStatsPopup> Instance;

    Ref<EditProfile> EditProfilePopup;

    void OpenProfileStatsPopup(bool /*isFromDashboard*/) { NotBuiltYet(); }
    void OnCloseButtonClick() { NotBuiltYet(); }
};
