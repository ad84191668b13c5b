#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

namespace ServerDataConfig {

// One thing to restore in a castle area: open for the player, paid for with stars, shown as done.
struct AreaTaskData {
    int TaskNo = 0;
    bool IsTaskLoaded = false;
    bool IsTaskCompleted = false;
    bool IsTaskShownCompleted = false;

    FIELDS(TaskNo, IsTaskLoaded, IsTaskCompleted, IsTaskShownCompleted)
};

// How far the current castle area is restored, and the content it is drawn from.
struct AreaData {
    std::string Name;
    int TotalObjects = 0;
    int TotalLoadedObjects = 0;
    std::string AreaBundleUrl;
    int AreaBundleVersion = 0;
    std::string BundleName;
    List<AreaTaskData> TaskData;

    FIELDS(Name, TotalObjects, TotalLoadedObjects, AreaBundleUrl, AreaBundleVersion, BundleName, TaskData)
};

// Where the player stands in the castle.
struct Areas {
    int CurrentAreaUnlockedIndex = 0;  // counts from 1
    int AreaId = 0;
    bool IsAreaCompleted = false;
    bool IsAreaCompleteRewardsCollected = false;
    int AreaCooldownLevel = 0;  // the tasks popup stays away until this level
    Shared<AreaData> AreaProgressData;

    FIELDS(CurrentAreaUnlockedIndex, AreaId, IsAreaCompleted, IsAreaCompleteRewardsCollected, AreaCooldownLevel, AreaProgressData)
};

}
