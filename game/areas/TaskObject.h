#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Text;
struct Area;

// One row of the task window (Areas/TaskRow): a task to buy, or one that is ticked off and leaves.
class TaskObject : public Component {
public:
    int _taskNum = 0, RequireStars = 0;
    Ref<Button> _btnGetTaskComplete = InScene("DoItBtn");
    Ref<SceneObject> Star = InScene("Star");  // the stars fly here

    void Show(const Area& area, int task);
    void OnSetupButtonClick();

    void ShowAsDone();
    bool IsDone() const { return _taskcompletebutton->IsActive(); }
    // The animations of a row that is done call these, in this order.
    Task<> ShowTaskLoadedAnimation();
    void CheckCompleteTask();
    void DisableObject();

private:
    Ref<Text> _txtDescription = InScene("Description"), _txtGemAmount = InScene("Cost");
    Ref<Image> _imgObj = InScene("Picture"), imageTickObj = InScene("Tick");
    Ref<SceneObject> _taskremainingbutton = InScene("Open"), _taskcompletebutton = InScene("Done");
    Ref<SceneObject> TickObjParticle = InScene("TickParticle");
};
