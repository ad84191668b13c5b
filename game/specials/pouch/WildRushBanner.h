#pragma once

#include "engine/scene/Component.h"

class Animator;
class Text;
class WildRushBar;

// On the level-failed popup: the win streak runs out. Before the feature unlocks, it tells when it does.
class WildRushBanner : public Component {
public:
    Ref<SceneObject> StreakObject = InScene("StreakObject"), ForeshadowObject = InScene("ForeshadowObject");
    Ref<WildRushBar> Bar = InScene("Bar");
    Ref<Text> ForeshadowLevelText = InScene("ForeshadowLevelText");
    Refs<SceneObject> BorderObjects = InScene("Borders/*");  // by the level's difficulty
    Ref<Animator> InfoObject = InScene("InfoObject");

    void WildRushTryAgainPopupDisplay();
    Task<> OnInfoButtonClick();
    Task<> OnInfoClose();

private:
    Task<> WildRushTryAgainPopupLoseAnim();

    Running draining_;
};
