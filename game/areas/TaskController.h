#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/screens/Animating.h"

class Particles;
class ProgressBar;
class TaskObject;
class Text;
namespace ServerDataConfig {
struct AreaData;
struct AreaTaskData;
}

// The task window, in which stars are spent: it offers the open tasks of the area two at a time, and keeps their progress in the
// record. TaskWindow opens and closes it.
class TaskController : public Component {
public:
    static inline Ref<TaskController> Instance;

    // ---- The progress in the record: TaskController.Record.cpp ----

    static ServerDataConfig::AreaData& Progress();
    static const List<ServerDataConfig::AreaTaskData>& SetLoadedTaskData();  // one for each task that was offered
    static bool IsAreaObjectComplete(int task);
    static int TotalPlacedObjects();
    int TotalCompleteTaskCounts = 0;

    // ---- The rows: TaskController.cpp ----

    Ref<SceneObject> taskContainer = InScene("TaskPopup/Tasks");
    void LoadTask();
    void ClearTasks();
    void OnTaskClosed();
    void ExitCheck();    // a row that was done has gone
    void EndBuilding();  // the game isn't busy with a bought task any more

    // ---- Buying: TaskController.Buy.cpp ----

    void Buy(TaskObject& row);
    void UnlockProps();  // the bought task builds itself
    bool IsStarAnimate = false;
    // Why the window closes; the home screen reads and clears them.
    bool TaskBuildingStart = false, IsTaskIncomplete = false;

private:
    void OnCreate() override;

    static void SetNewAreaData();
    void AddDataToList(int task, bool isCompleted, bool isShownCompleted);

    TaskObject& AddRow(int task);
    void CheckIsTaskPopupEmpty();
    void LoadFreshTasks(bool IsShouldOpenWithAnimation);
    void OnAreaFinished();
    void ShowProgress(float placed);
    Task<> After(double seconds, void (TaskController::*step)());
    void CheckForLastTask();

    void OpenTask(TaskObject& row);
    Task<> TellOfMissingStars();
    Task<> TaskStarAnimation(Ref<TaskObject> row);
    Task<> FlyStar(Vector3 end, Ref<SceneObject> button);
    Task<> DeductStar(int cost, Vector3 place);

    Ref<SceneObject> window_ = InScene("TaskPopup");
    Ref<ProgressBar> _progressBar = InScene("TaskProgressBar");
    Ref<Text> _progressTxt = InScene("TaskProgressBar/Label");
    Ref<SceneObject> starAnimStartPos = InScene("StarFlight"), deductcoinstar = InScene("StarCost");
    Ref<Text> deductText_ = InScene("StarCost/Amount");
    Ref<Particles> BlastExplosion = InScene("StarBlast");

    int TaskIndex = 0;    // the next one to offer
    int boughtTask_ = 0;  // until it has built itself
    std::optional<Animating> isBuilding_;
    Running emptyCheck_;
};
