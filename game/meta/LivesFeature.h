#pragma once

#include "engine/scene/Component.h"
#include "game/meta/NoLivesPopup.h"

// The player's lives.
class LivesFeature : public Component {
public:
    static inline Ref<LivesFeature> Instance;

    Ref<NoLivesPopup> NoLivesPopup_;
};
