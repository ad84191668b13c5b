#pragma once

#include "engine/scene/Component.h"

// The player's ways to the makers of the game.
class SocialHandle : public Component {
public:
    void OnSupport();  // a mail that tells them version, level and player

private:
    Task<> WriteMail();
};
