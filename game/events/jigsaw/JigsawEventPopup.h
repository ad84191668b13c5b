#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

// Which of the jigsaw popup's many views is shown.
class JigsawPopupStateMachine {
public:
    void OnBackButtonPressed() { NotBuiltYet(); }
};

// The jigsaw popup.
class JigsawEventPopup : public Component {
public:
    Shared<JigsawPopupStateMachine> stateMachine;
};
