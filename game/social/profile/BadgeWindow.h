#pragma once

#include "game/social/profile/ProfileTiles.h"

// The picker of badges: those that the player owns, and that of the stamp collection that runs.
class BadgeWindow : public Component {
public:
    void Init(const std::string& selectedId, ProfileTile::Chosen onBadgeSelect);
    static bool CanEnableBadge(const std::string& id);  // and forgets it when its time is over

private:
    void OnBadgeSelected(const std::string& selectedId);

    Refs<EditProfileBadgeTile> badges = InScene("Tiles/*");
    Ref<SceneObject> noneYet_ = InScene("NoneYet");
    ProfileTile::Chosen OnBadgeSelect;
};
