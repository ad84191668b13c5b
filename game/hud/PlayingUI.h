#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The counters and buttons around the table.
class PlayingUI : public Component {
public:
    static inline Ref<PlayingUI> Instance;

    Ref<SceneObject> WTEGameOverAdButton;

    void CloseWatch() { NotBuiltYet(); }
    void OnLeaveButton() { NotBuiltYet(); }
};
