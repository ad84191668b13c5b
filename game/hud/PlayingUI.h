#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The counters and buttons around the table.
class PlayingUI : public Component {
public:
    static inline Ref<PlayingUI> Instance;

    Ref<SceneObject> WTEGameOverAdButton;

    // The coins of won levels in a row give cards for this one.
    Task<> WildRushPouchRewardAnim() {
        NotBuiltYet();
        co_return;
    }
    void CloseWatch() { NotBuiltYet(); }
    void OnLeaveButton() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
