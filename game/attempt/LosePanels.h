#pragma once

#include "engine/scene/Component.h"

class Animator;
class GiveUpItemCollection;
class WildRushBar;

// Warns, in the offer to play on, of the streaks that giving up would end: that of won levels, and the way to the sky dash's next
// pillar. Where there are both, they take turns.
class LosePanels : public Component {
public:
    Ref<SceneObject> ScrollingContentContainer = InScene("ScrollingContentContainer");
    Ref<SceneObject> WildRushWantToContinuePopupObject = InScene("WildRushWantToContinuePopupObject");
    Ref<WildRushBar> Bar = InScene("Bar");
    Ref<SceneObject> SkyDashWantToContinuePopupObject = InScene("SkyDashWantToContinuePopupObject");
    Ref<SceneObject> SkydashXLBG = InScene("SkydashXLBG");
    Ref<Animator> SkyDashDogSkeleton = InScene("SkyDashDogSkeleton");

    void Show();  // those that apply to this player
    void Hide();
    bool IsShown() const;

private:
    void WildRushWantToContinuePopupDisplay(bool KeepLooping);
    Task<> WildRushWantToContinuePopupLoopAnimation(bool KeepLooping);
    void SkyDashWantToContinuePopupDisplay(bool KeepLooping);
    Task<> HideDogAfterFall();
    Task<> ContinuePopupScrollLoop();

    Running draining_;
};
