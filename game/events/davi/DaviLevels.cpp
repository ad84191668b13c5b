#include "game/events/davi/DaviLevels.h"

#include "game/experiments/ExperimentHelper.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"

int DaviLevels::CrateDrop() {
    const int level = ExperimentHelper::GetCrateDropLevelIndex();
    return level >= 1 ? level : FirebaseData::ConstantData()->KennelCrateDropLevelIndex;
}

int DaviLevels::KennelReveal() {
    const int level = ExperimentHelper::GetPetBasketRevealLevelIndex();
    return level >= 1 ? level : FirebaseData::ConstantData()->KennelRevealLevelIndex;
}
