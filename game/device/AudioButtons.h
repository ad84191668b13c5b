#pragma once

#include "engine/scene/Component.h"

class Toggle;

// What the switches for music and sound share. Each stands on a kit/Toggle that calls ToggleSprite.
class AudioButton : public Component {
public:
    bool m_on = true;
    Ref<Toggle> m_duplicateimage = Maybe("m_duplicateimage");  // a second switch that shows the same

protected:
    void Store(const char* key, bool isEnabled);
};

class MusicButton : public AudioButton {
public:
    void ToggleSprite();
    void SetSprites(bool IsEnabled);  // stores and shows it; what is heard stays as it is
    void CheckVolumes();

private:
    void OnStart() override;
};

class SoundButton : public AudioButton {
public:
    void ToggleSprite();
    void SetSprites(bool IsEnabled);  // stores, shows and applies it
    void CheckVolumes();

private:
    void OnStart() override;
};
