#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/tutorial/FTUENames.h"

// Shows the tutorials of a level, one after the other, and holds the play meanwhile. Its hand also shows hints.
class FirstTimeUserInterface : public Component {
public:
    static inline Ref<FirstTimeUserInterface> Instance;

    bool IsTutorialProcessing = false;
    int gameAssistCount = 0;  // hints shown in this level
    bool isFTUEShown = false;
    bool IsNewIntroductionUnlocked = false;
    bool IsHoldingPlay() const { return IsTutorialProcessing || IsNewIntroductionUnlocked; }
    Ref<SceneObject> Hand = Maybe("Hand");
    Refs<SceneObject> HandPoses;
    Refs<SceneObject> Level_1_HandPoses = Maybe("Level_1_HandPoses/*"), Level_2_HandPoses = Maybe("Level_2_HandPoses/*");
    Ref<SceneObject> WildCardTip = Maybe("WildCardTip");

    void ShowFTUE(FTUENames /*name*/) { NotBuiltYet(); }
    void CloseFTUE() { NotBuiltYet(); }
    bool ShouldShowHint() const { return NotBuiltYet(); }
    void ShowHint() { NotBuiltYet(); }
    void DisableFtueHand() { NotBuiltYet(); }
    void HideTip2() { NotBuiltYet(); }
    void HideTip4() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
