#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

// The player's ways to friends and to the makers of the game.
class SocialHandle : public Component {
public:
    void Share();
    void OpenURL(std::string platform);  // the game's page there
    void OnSupport();                    // a mail that tells them version, level and player

private:
    void LogClick(const char* button, std::optional<std::string> platform = {}) const;
    static Task<> OnButtonClick(std::function<void()> action);
};
