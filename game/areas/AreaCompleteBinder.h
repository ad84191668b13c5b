#pragma once

#include "engine/scene/Component.h"

class Animator;
class Text;

// The parts of the screen that hails a finished area (Popups/AreaComplete).
class AreaCompleteBinder : public Component {
public:
    Ref<Animator> Banner = InScene("Banner"), Rolls = InScene("Rolls");
    Ref<Text> AreaCompleteText = InScene("AreaCompleteText");
    Refs<Animator> TrumpetOpen = InScene("TrumpetOpen"), TrumpetClose = InScene("TrumpetClose");
    Ref<SceneObject> AreaCompleteCharacter = InScene("Characters");
    Ref<Animator> AreaCompleteKingCharacter = InScene("King"), AreaCompleteDogCharacter = InScene("Dog");
};
