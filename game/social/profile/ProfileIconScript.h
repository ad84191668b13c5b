#pragma once

#include <string>

#include "engine/scene/Component.h"

class PlayerLook;
class Portrait;

// The player's portrait on the home screen, which opens their card. It also takes away the looks whose time is over.
class ProfileIconScript : public Component {
public:
    static inline Ref<ProfileIconScript> Instance;

    void OnProfileButtonClicked();

    // These show a piece of the player's own look, and put what stood in for a missing one into the record.
    static void DisplayAvatar(Portrait& portrait, std::string avatarId);
    static void DisplayFrame(Portrait& portrait, const std::string& frameId);
    static void DisplayBadge(Portrait& portrait, std::string badgeId);

private:
    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void RenderDashboardIcon();

    Ref<SceneObject> IconObject = InScene("ProfileBtn");
    Ref<PlayerLook> look_ = InScene("ProfileBtn");
    Ref<Portrait> portrait_ = InScene("Portrait");
};
