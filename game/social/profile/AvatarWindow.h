#pragma once

#include "game/social/profile/ProfileTiles.h"

class ScrollIntoViewHelper;

// The picker of avatars. For a guest, the tile of the photo leads to the sign-in.
class AvatarWindow : public Component {
public:
    void Init(const std::string& selectedId, bool shouldShowFBOption, ProfileTile::Chosen onAvatarSelect);
    void ShouldShowFBIcon(bool isShown);

private:
    void OnEnable() override { ScrollToView(); }
    void OnAvatarSelected(const std::string& selectedId);
    void ScrollToView();
    std::vector<Ref<EditProfileOptionTile>> Avatars() const { return Object().GetAllBelow<EditProfileOptionTile>(); }

    Ref<SceneObject> fbAvatar = InScene("Avatar_FB_button");
    Ref<ScrollIntoViewHelper> scrollHelper = InScene("List");
    ProfileTile::Chosen OnAvatarSelect;
};
