/*
 * Declares a window whose Init stores the callback that later taps call, so it has to run before
 * the first tap.
 */
#pragma once

#include "game/social/profile/ProfileTiles.h"

// The picker of name styles.
class NameStyleWindow : public Component {
public:
    void Init(const std::string& selectedId, ProfileTile::Chosen onNameStyleSelect);
    void UpdateName(const std::string& name);

private:
    void OnNameStyleSelected(const std::string& selectedId);

    Refs<EditProfileNameTile> nameStyles = InScene("Tiles/*");
    ProfileTile::Chosen OnNameStyleSelect;
};
