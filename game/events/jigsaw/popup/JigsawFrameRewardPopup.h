#pragma once

#include "engine/scene/Component.h"

class PlayerLook;

// The player's picture in the frame that they have just won. From here it flies to the profile's icon.
class JigsawFrameRewardPopup : public Component {
public:
    Task<> Present();  // ends when it has arrived
    void OnContinue() { hasContinued_ = true; }

private:
    Task<> FlyToProfile();

    Ref<SceneObject> popup = InScene("Popup");
    Ref<PlayerLook> frameObjectToAnimate = InScene("Player");
    bool hasContinued_ = false;
};
