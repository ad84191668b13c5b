#pragma once

#include <functional>

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Button;

ENUM(PopupTypeEnum, Windowed, FullScreen)

// The frame that every popup carries on its root: how it is shown, and what its close button and a tap beside it mean. Opening
// and closing are Extends::OpenPopup and ClosePopup.
class ZovoraziPopup : public Component {
public:
    Ref<Button> PopupBtn = Maybe("CloseBtn");
    Ref<Button> OverlayBtn = Maybe("OverlayBtn");  // around the panel, to close it with a tap beside it
    Setting<PopupTypeEnum> PopupType{"PopupType"};
    Setting<bool> HasOverlay{"HasOverlay", true};
    Ref<SceneObject> CustomOverlay = Maybe("CustomOverlay");  // dims the screen in place of the scene's own overlay
    Event<> BtnEvents;

    // From now on the two buttons do this; without an action they do what they did.
    void SetButton(std::function<void()> action = nullptr);
    void RemoveButton();

private:
    void OnEnable() override { SetButton(); }
};
