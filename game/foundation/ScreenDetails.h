#pragma once

#include "engine/scene/Component.h"

// Names a screen for the analytics. It stands on the screen's root and holds for all that is below.
class ScreenDetails : public Component {
public:
    Setting<std::string> screenName{"screenName"};

    const std::string& GetScreenName() const { return screenName; }
    void SetScreenName(std::string name) { screenName = std::move(name); }
};
