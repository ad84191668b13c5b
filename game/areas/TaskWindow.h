#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Animator;
class Text;

// The window of the castle's tasks: when it may open, and what follows when it closes. TaskController has its rows.
class TaskWindow : public Component {
public:
    static inline Ref<TaskWindow> Instance;

    Ref<SceneObject> TaskPopup = InScene("TaskPopup"), TaskCloseButton = InScene("TaskPopup/CloseBtn");
    Ref<Text> TaskHeaderText = InScene("TaskPopup/Ribbon/Title");

    void OnTaskButtonClick();
    void TaskButtonClickAction(bool IsAuto, bool IsFromAreaPopup);
    void OnTaskAnimationComplete();  // a task stands, and the stars pay for no other
    void CloseTasksPopup(std::function<void()> OnComplete);
    bool IsFromTaskPopup = false;  // the gallery leads back to it
    void OnHowToPlayButtonClick();
    void AddAREA();  // for developers: the next task finishes the area

    // ---- What the area's chest holds ----

    Ref<SceneObject> AreaCompleteRewardToolTip = InScene("AreaCompleteRewardToolTip");
    Ref<SceneObject> CurrentAreaRewardParent = InScene("CurrentAreaRewardParent");
    void OnClickTreasureBoxInTaskPopup();
    void OnClickCloseTreasureBoxRewardToolTip();

private:
    void OnCreate() override { Instance = this; }

    void OpenTasksPopup(bool IsAuto, bool IsFromAreaPopup);
    Task<> TaskPopUPDogEnter();
    Task<> TaskPopUpDogExit();

    Ref<Animator> TaskPopUpDog = InScene("TaskPopUpDog");
};
