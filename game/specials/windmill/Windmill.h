#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

// The windmill card shows itself when the level starts, and hides in the talon until it is drawn. Then it sweeps over the table
// and blows the open cards away.
class Windmill : public Component {
public:
    static inline Ref<Windmill> Instance;
    static inline Unrest::Kind IsWindCardAnimRunning{"IsWindCardAnimRunning", Unrest::Play | Unrest::Taps | Unrest::Leaving};

    Ref<SceneObject> WindMillCardPos = Maybe("WindMillCardPos"), WindMillRemovedCardPos = Maybe("WindMillRemovedCardPos");

    void AddWindMillBooster() { Run(WindMillAddAnimation()); }
    bool HasDelayForWindMill = false;  // it has let the kites come in, so that the slicer needn't
    bool ActivateWindCard();           // it is drawn: unless a bomb goes off

private:
    void OnCreate() override { Instance = this; }
    Task<> WindMillAddAnimation();
    Task<> WindCardAnimation(std::optional<Unrest::Work> blowing);  // Windmill.Gust.cpp
};
