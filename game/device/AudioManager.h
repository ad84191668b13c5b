#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The game's music and sounds.
class AudioManager : public Component {
public:
    static inline Ref<AudioManager> Instance;

    void OnButtonClick() { NotBuiltYet(); }
    void OnPopupOpenSound(float /*delay*/) { NotBuiltYet(); }
    void OnPopupCloseSound(float /*delay*/) { NotBuiltYet(); }
    void Play_CardOpenClip() { NotBuiltYet(); }
    void Play_CardDrawClip() { NotBuiltYet(); }
    void Play_CardMatchClip(int /*index*/) { NotBuiltYet(); }
    void Play_CardEnterClip() { NotBuiltYet(); }
    void PlayTaskCheckSound() { NotBuiltYet(); }
    void Play_WildCardHighlightClip() { NotBuiltYet(); }
    void Cleanup() { NotBuiltYet(); }

    void Play_CardUnlockClip() { NotBuiltYet(); }
    void Play_BombBlastClip() { NotBuiltYet(); }
};
