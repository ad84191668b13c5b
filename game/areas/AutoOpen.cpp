#include "engine/data/Preferences.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskWindow.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/experiments/AutoPopupVariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NewUserFlowImprovementVariableValue.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/TimedPeriod.h"

// When the task window, and the tutorial that introduces it, come by themselves.

using namespace ServerDataConfig;

namespace {

constexpr int FirstLevelOfAutoTaskPopup = 4;

bool IsTaskTutorialDue() {
    return Preferences::GetInt(StaticData::TaskButton) == 0 &&
           FirebaseData::ConstantData()->TaskBuildFTUELevelIndex == CurrentLevelIndex();
}

void ShowTaskTutorial() { DashboardTutorial::Instance->Run(DashboardTutorial::Instance->OnShowTaskButtonTutorial()); }

// Who has free dice shall use the time for levels.
bool IsWorthOpening() {
    return !TimedPeriod::Dice.IsOn() && CastleButton::HasStarToCompleteAllTask(TotalStars()) &&
           !CastleButton::Instance->AreaComingSoonUI->IsActive();
}

bool IsAutoTaskPopupDue() {
    const int level = CurrentLevelIndex();
    if (!DashboardUI::Instance || level < FirstLevelOfAutoTaskPopup || CastleButton::Instance->TaskUnlockText->IsActive())
        return false;
    if (const auto autoPopups = ExperimentHelper::GetAutoPopupVariableValue(); autoPopups && !autoPopups->IsEnabled) return false;
    if (!IsWorthOpening() || GetAreaCooldownLevel() >= level || !DashboardAutoOpen::IsAfterLevel()) return false;
    const auto newUserFlow = ExperimentHelper::GetNewUserFlowImprovementVariableValue();
    return !newUserFlow || !newUserFlow->ShouldSkipAutoPopup("AUTO_TASK_POPUP", level);
}

void OpenAutoTaskPopup() {
    if (!IsWorthOpening()) return;
    SetAreaCooldownLevel(0);
    TaskWindow::Instance->TaskButtonClickAction(true, false);
}

}

ENLIST(PopupCatalogue, {PopupName::TASK_TUTORIAL, IsTaskTutorialDue, ShowTaskTutorial});
ENLIST(PopupCatalogue, {PopupName::AUTO_TASK_POPUP, IsAutoTaskPopupDue, OpenAutoTaskPopup});
