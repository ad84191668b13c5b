#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

// A music player of its own, for a scene that has no AudioManager: one piece in levels, another everywhere else.
class BackgroundMusic : public Component {
public:
    static inline Ref<BackgroundMusic> Instance;

    Setting<std::string> BackgroundSoundData{"NormalClip"}, GameplaySoundData{"BackgroundClip"};
    SoundSource m_audioSource;

    void CheckBackgroundMusic();  // follows the player's switch and the scene

private:
    void OnCreate() override;

    Setting<float> m_audiovolumes{"volume", 1};
};
