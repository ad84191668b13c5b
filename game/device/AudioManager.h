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
    void Cleanup() { NotBuiltYet(); }
};
