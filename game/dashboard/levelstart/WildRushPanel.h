#pragma once

#include "engine/scene/Component.h"

class Animator;
class FadeGroup;
class Text;
class WildRushBar;

// The win streak on the popup before a level: from which level there is one, or how it stands, and what the last level did to
// it. Its routines belong to the home screen, so that closing the popup doesn't cut them short.
class WildRushPanel : public Component {
public:
    void WildRushScoreUpdateDisplay();    // before the popup opens: the streak as it was before the last level
    void WildRushScoreAnimationHelper();  // when it has opened: from there to how it is now

    void OnClickOfWildRushFTUICloseBGButton() { ShouldDismissWildRushFTUI = true; }
    void OnClickWildRushPreLevelPopupPouchTooltipOpenButton();
    void OnWildRushPreLevelPopupInfoButtonClick();
    void OnInfoClose();

private:
    void ShowStreak();
    void ShowPouch(int tier, const char* state);
    Task<> WildRushPreLevelWinAnim(int oldValue, int newValue, float duration);
    Task<> WildRushPreLevelLoseAnim();

    Task<> WildRushFTUIDisplay();
    Task<> WildRushPreLevelPopupPouchTooltipAction();
    Task<> OnWildRushBannerOnPreLevelPopupInfoOpen();
    Task<> OnWildRushBannerOnPreLevelPopupInfoClose();

    Ref<SceneObject> StreakObject = InScene("StreakObject"), ForeshadowObject = InScene("ForeshadowObject");
    Ref<Text> ForeshadowLevelText = InScene("ForeshadowLevelText");
    Refs<SceneObject> BorderObjects = InScene("Borders/*");  // by the kind of level
    Ref<WildRushBar> Bar = InScene("Bar");
    Refs<Animator> PouchTooltipObjects = InScene("PouchTooltips/*");
    Ref<FadeGroup> WildRushFTUIObject = InScene("WildRushFTUIObject");
    Ref<Animator> InfoObject = InScene("InfoObject");
    Refs<SceneObject> InfoPouchVFX = InScene("Highlights/*");

    bool ShouldDismissWildRushFTUI = false;
};
