#pragma once

#include <string>

#include "engine/scene/Component.h"

// On the template of a jigsaw frame, which is named after the frame's id, is 188 by 188 and has an opening of 116.
class FrameView : public Component {
public:
    Ref<SceneObject> activeFrame = InScene("ActiveFrame"), inactiveFrame = InScene("InactiveFrame");  // earned, and not yet
    Ref<SceneObject> outline = Maybe("Outline");  // marks it as the chosen one
    Setting<std::string> frameId{"frameId"};

    void SetFrameActive(bool isActive);
};
