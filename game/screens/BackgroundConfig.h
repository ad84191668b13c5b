#pragma once

#include "engine/scene/Component.h"

// Saves the player's record on this device whenever the app leaves the foreground: it may never come back.
class BackgroundConfig : public Component {
public:
    static inline Ref<BackgroundConfig> Instance;

    bool IsGameInBackground = false;

private:
    void OnCreate() override;
    void OnPause(bool paused) override;
    void OnDestroy() override;
};
