#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"
#include "game/foundation/Enlist.h"

// Squashes its object for a moment when the finger comes down on it, unless the game is busy. The kit's buttons have one.
//   Target            the child of a button that is squashed in its place
//   IgnoreConditions  yes: also while the game is busy
class BtnAnimation : public Component, public HearsPress {
public:
    // Such a button has an animator of its own, which rests meanwhile.
    static inline Reasons<const SceneObject&> IsMonthlyPassActivateButton;

    Setting<std::string> Target{"Target"};
    Setting<bool> IgnoreConditions{"IgnoreConditions"};
    Event<> Events;  // a squash begins

private:
    void OnPress(Vector2 place) override;
    bool IsHeldBack() const;
    void Squash(Ref<SceneObject> target);
};
