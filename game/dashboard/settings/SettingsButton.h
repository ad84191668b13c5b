#pragma once

#include "engine/scene/Component.h"

// Opens the settings from the home screen's header. Signing in or out leads back to them.
class SettingsButton : public Component {
public:
    static inline Ref<SettingsButton> Instance;

    void OnSettingButtonClick(bool isButtonClick);

private:
    void OnCreate() override { Instance = this; }
};
