#pragma once

#include "engine/scene/Component.h"

class ProgressBar;
class Text;

// The way to the castle's tasks, in the home screen's footer: how far the area has come, and how many tasks the stars would pay
// for. Without tasks, another button or a word stands in its place.
class CastleButton : public Component {
public:
    static inline Ref<CastleButton> Instance;

    // ---- One of three stands there ----

    Ref<SceneObject> TaskUIParent = InScene("TaskUIParent"), TaskUnlockText = InScene("TaskUnlockText");
    Ref<SceneObject> AreaComingSoonUI = InScene("AreaComingSoonUI");
    void ShowTaskUnlockText();  // the next area is still to be fetched
    void HideTaskUnlockText();
    void EnableAreaComingSoonUI();
    void EnableTaskUnlockUI();
    void HandleTaskUnlockAndCacheNextArea();

    // ---- What it says ----

    Ref<ProgressBar> TaskButtonProgressBar = InScene("TaskButtonProgressBar");
    Ref<Text> TaskButtonProgressTxt = InScene("TaskButtonProgressBar/Label"), AreaCountText = InScene("AreaCountText");
    void ShowTaskProgress(float placed);
    Ref<SceneObject> TaskCompleteHintUI = InScene("TaskCompleteHintUI");
    Ref<Text> TaskCompleteCountText = InScene("TaskCompleteHintUI/Count");
    void CheckYouHaveEnoughStars(int StarAmount);

    // ---- Of the tasks on offer ----

    static bool CheckAllPosibleTaskCompleted();  // none can be paid
    static bool HasStarToCompleteAtleastOneTask(int StarAmount);
    static bool HasStarToCompleteAllTask(int StarAmount);

private:
    void OnCreate() override { Instance = this; }
};
