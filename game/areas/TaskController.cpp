#include "game/areas/TaskController.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskObject.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/screens/StackManager.h"

COMPONENT(TaskController, UnlockProps);

using namespace ServerDataConfig;

void TaskController::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

Task<> TaskController::After(double seconds, void (TaskController::*step)()) {
    co_await Seconds(seconds);
    (this->*step)();
}

void TaskController::ShowProgress(float placed) {
    CastleButton::Instance->ShowTaskProgress(placed);
    _progressBar->SetRange(0, static_cast<float>(AreaManager::Instance->TotalTaskCounts));
    _progressBar->SetValue(placed);
    _progressTxt->SetText(CastleButton::Instance->TaskButtonProgressTxt->Content());
}

// ---- Filling ----

void TaskController::LoadTask() {
    ShowProgress(static_cast<float>(TotalCompleteTaskCounts));
    TaskIndex = TotalCompleteTaskCounts;
    SetNewAreaData();

    for (const AreaTaskData& entry : List(SetLoadedTaskData())) {
        if (entry.IsTaskShownCompleted || !AreaManager::Instance->ActiveArea->Animations.Has(entry.TaskNo)) continue;
        TaskObject& row = AddRow(entry.TaskNo);
        if (!entry.IsTaskCompleted) continue;
        row.ShowAsDone();
        AddDataToList(entry.TaskNo, true, true);
    }
    CheckIsTaskPopupEmpty();  // otherwise the last row that leaves brings the next ones
}

TaskObject& TaskController::AddRow(int task) {
    const Ref<SceneObject> row = Templates::Make("Areas/TaskRow", taskContainer);
    row->SetName("Task" + std::to_string(task));
    row->Get<TaskObject>()->Show(*AreaManager::Instance->ActiveArea, task);
    return *row->Get<TaskObject>();
}

void TaskController::CheckIsTaskPopupEmpty() {
    if (taskContainer->ChildCount() == 0) LoadFreshTasks(false);
}

void TaskController::LoadFreshTasks(bool IsShouldOpenWithAnimation) {
    const int count = AreaManager::Instance->TotalTaskCounts;
    if (TaskIndex != 0 && TaskIndex >= count) return OnAreaFinished();
    for (; TaskIndex < count && taskContainer->ChildCount() < 2; ++TaskIndex) {
        if (IsAreaObjectComplete(TaskIndex)) continue;
        TaskObject& row = AddRow(TaskIndex);
        if (IsShouldOpenWithAnimation) row.Get<Animator>()->SetTrigger("IsOpen");
        AddDataToList(TaskIndex, false, false);
    }
    EndBuilding();
}

void TaskController::OnAreaFinished() {
    AreaManager& castle = *AreaManager::Instance;
    castle.allObjectLoaded = castle.IsAreaCompleted = GetAreaData()->IsAreaCompleted = true;
    EndBuilding();
    if (!GetAreaData()->IsAreaCompleteRewardsCollected)
        AreaProgress::Instance->Celebrate();
    else if (AreaProgress::CanMoveOn())
        AreaProgress::Instance->NextArea();
    else
        DashboardConfig::Instance->OnMoreLevelButton();
}

// ---- Rows leave ----

void TaskController::ExitCheck() { emptyCheck_ = Run(After(0.1, &TaskController::CheckForLastTask)); }

void TaskController::CheckForLastTask() {
    if (TaskBuildingStart || StackManager::Instance->PeekScreen() != window_) return;  // the player was quicker than the row
    if (taskContainer->ChildCount() == 0)
        LoadFreshTasks(true);
    else
        EndBuilding();
}

void TaskController::EndBuilding() { isBuilding_.reset(); }

void TaskController::ClearTasks() {
    emptyCheck_.Stop();
    while (taskContainer->ChildCount() > 0) SceneObject::Destroy(taskContainer->Child(0));
}

void TaskController::OnTaskClosed() {
    CastleButton::Instance->CheckYouHaveEnoughStars(TotalStars());
    if (StackManager::Instance->PeekScreen() == window_) StackManager::Instance->OnBackBtn();
}
