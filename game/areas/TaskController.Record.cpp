#include "game/areas/TaskController.h"

#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"

using namespace ServerDataConfig;

AreaData& TaskController::Progress() {
    Shared<AreaData>& progress = GetAreaData()->AreaProgressData;
    if (!progress) progress = MakeShared<AreaData>();
    return *progress;
}

const List<AreaTaskData>& TaskController::SetLoadedTaskData() { return Progress().TaskData; }
int TaskController::TotalPlacedObjects() { return Progress().TotalLoadedObjects; }

bool TaskController::IsAreaObjectComplete(int task) {
    // The stand-in for a player who is past the last area lists no tasks.
    if (Progress().TotalObjects == std::numeric_limits<int>::max()) return true;
    return Progress().TaskData.Find([&](const AreaTaskData& one) { return one.TaskNo == task && one.IsTaskCompleted; });
}

void TaskController::SetNewAreaData() {
    const Area& area = *AreaManager::Instance->ActiveArea;
    AreaData& progress = Progress();
    if (progress.Name.empty()) progress = {};
    const bool isOtherArea = progress.Name != area.AreaName;
    if (isOtherArea) {
        progress.Name = area.AreaName;
        progress.TotalObjects = area.Animations.Count();
    }
    if (isOtherArea || progress.AreaBundleUrl.empty()) {
        progress.AreaBundleUrl = AreaManager::GetCurrentBundleUrl();
        progress.BundleName = AreaManager::GetCurrentBundleName();
        progress.AreaBundleVersion = AreaManager::GetCurrentBundleVersion();
    }
}

void TaskController::AddDataToList(int task, bool isCompleted, bool isShownCompleted) {
    AreaData& progress = Progress();
    progress.TaskData.RemoveWhere([&](const AreaTaskData& one) { return one.TaskNo == task; });
    progress.TaskData.Add(
        {.TaskNo = task, .IsTaskLoaded = true, .IsTaskCompleted = isCompleted, .IsTaskShownCompleted = isShownCompleted});
    progress.TotalLoadedObjects = TotalCompleteTaskCounts;
}
