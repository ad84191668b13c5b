#include "game/areas/TaskWindow.h"

#include <limits>

#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskController.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/localization/AreaTexts.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/LogData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Animating.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/IntroducationConfig.h"

// The task window: when it may open, and what follows when it closes.

COMPONENT(TaskWindow, OnTaskButtonClick, AddAREA, OnClickTreasureBoxInTaskPopup, OnClickCloseTreasureBoxRewardToolTip,
          OnHowToPlayButtonClick);

ENLIST(Closing::Ways, {"TaskGame", Closing::Always, Closing::By<&TaskWindow::CloseTasksPopup, nullptr>});

using namespace ServerDataConfig;

namespace {

bool IsTurnOfTasks() { return DashboardAutoOpen::IsAnyCurrent({PopupName::AUTO_TASK_POPUP, PopupName::TASK_TUTORIAL}); }

bool IsRefused(bool IsAuto) {
    const Ref<DashboardAutoOpen> queue = DashboardAutoOpen::Instance;
    const bool isTurnOfOthers = queue && queue->CheckPendingPopup(false) && queue->CurrentEvent && !IsTurnOfTasks();
    return isTurnOfOthers || ProcessConfig::Instance->InProcess(IsAuto);
}

// The star counter stays bright while the window dims the screen.
void LiftStars(int by) {
    ScriptableDataExtension::AddCanvas(*DashboardUI::Instance->Stars, Constants::SortingOrder::StarHUDSortingOrder + by);
    ScriptableDataExtension::AddCanvas(*DashboardUI::Instance->StarParent, Constants::SortingOrder::StarSortingOrder + by);
}

void EndFirstBuild() {
    DashboardTutorial& tutorial = *DashboardTutorial::Instance;
    if (!std::exchange(tutorial.IsFirstTaskBuild, false)) return;
    tutorial.IsFirstBuildTaskCompleted = true;
    tutorial.StartTrackingIdleTime();
}

// The window that the game wanted doesn't come, and nothing may wait for it.
void DoWithoutWindow() {
    TaskController::Instance->EndBuilding();
    DashboardTutorial::Instance->GiveUpTaskTutorial();
    EndFirstBuild();
}

// These two run on the window, and end with it.

Task<> StartTaskTutorialAfterDelay(int delay) {
    co_await RealSeconds(delay / 1000.0);
    co_await Until([] { return !Animating::IsAny(); });  // rows that are done have left
    if (!CastleButton::CheckAllPosibleTaskCompleted()) DashboardTutorial::Instance->OnTaskTutorial();
}

Task<> TaskPopupCloseAfterFTUE() {
    co_await Seconds(2);
    if (AreaManager::Instance->IsAreaCompleted || !CastleButton::CheckAllPosibleTaskCompleted()) co_return;
    if (ProcessConfig::IsBusy()) co_return;
    EndFirstBuild();
    TaskController::Instance->OnTaskClosed();
}

void RunOnWindow(Task<> task) { TaskWindow::Instance->TaskHeaderText->Run(std::move(task)); }

}

// ---- Opening ----

void TaskWindow::OpenTasksPopup(bool IsAuto, bool IsFromAreaPopup) {
    LiftStars(25);
    Run(TaskPopUPDogEnter());
    Extends::OpenPopup(TaskPopup, [popup = TaskPopup, IsAuto, IsFromAreaPopup] {
        if (!popup || !popup->IsActiveInScene()) return;
        AnalyticsSDK::LogUIViewedEvent(
            *popup, {.phylum = std::to_string(CurrentAreaUnlockedIndex()),
                     .analyticsClass = IsAuto ? AnalyticsSDK::Text(Constants::AnalyticsConstants::AUTO) : std::nullopt,
                     .family = std::to_string(TaskController::Instance->taskContainer->ChildCount())});
        if (IsAuto && !IsFromAreaPopup) RunOnWindow(TaskPopupCloseAfterFTUE());
    });

    DashboardTutorial& tutorial = *DashboardTutorial::Instance;
    if (tutorial.IsTutorialEnable)
        tutorial.OnTaskTutorial();
    else if (tutorial.IsFirstTaskBuild && !CastleButton::CheckAllPosibleTaskCompleted())
        RunOnWindow(StartTaskTutorialAfterDelay(1000));
}

void TaskWindow::OnTaskButtonClick() { TaskButtonClickAction(false, false); }

void TaskWindow::TaskButtonClickAction(bool IsAuto, bool IsFromAreaPopup) {
    DashboardTutorial& tutorial = *DashboardTutorial::Instance;
    AreaManager& castle = *AreaManager::Instance;
    if (CurrentLevelIndex() < IntroducationConfig::Instance->TaskStartingIndex) return DoWithoutWindow();
    if (tutorial.IsLevelPlayButtonTutorial) tutorial.CloseLevelPlayButtonTutorial();
    if (IsRefused(IsAuto)) {
        // A tap in the middle of something changes nothing; the tutorial's own try must not be left hanging.
        const bool isTutorialsTry = tutorial.IsFirstTaskBuild && tutorial.IsTutorialEnable && !tutorial.IsAskingForTap();
        if (IsAuto || isTutorialsTry) DoWithoutWindow();
        return;
    }
    if (tutorial.IsTutorialEnable) tutorial.OnTaskTutorialClose();

    if (CastleButton::Instance->TaskUnlockText->IsActiveInScene() && IsNextAreaAvailable(castle.CurrentArea)) {
        DashboardUI::Instance->FadeOut(false);
        return DashboardConfig::Instance->ShowExceptionRaisePopup([] { AreaProgress::Instance->NextArea(); }, true, true);
    }
    if (!IsAuto) {
        Closing::Click();
        AudioManager::Instance->OnPopupOpenSound(0.1f);
    }
    if (!castle.ActiveArea) return DoWithoutWindow();
    if (TaskController::Progress().TotalObjects == std::numeric_limits<int>::max()) {
        DoWithoutWindow();
        return DashboardConfig::Instance->OnMoreLevelButton();
    }

    TaskController::Instance->ClearTasks();
    TaskCloseButton->SetActive(!castle.IsAreaCompleted);
    TaskHeaderText->SetText(LocalizationData::GetAreaName(castle.ActiveArea->AreaID));
    TaskController::Instance->LoadTask();
    if (castle.allObjectLoaded) return DoWithoutWindow();
    OpenTasksPopup(IsAuto, IsFromAreaPopup);
}

void TaskWindow::AddAREA() {
    const int count = TaskController::Progress().TotalObjects;
    if (!LogData::IsInternalUser() || count <= 0 || count == std::numeric_limits<int>::max()) return;
    TaskController::Instance->TotalCompleteTaskCounts = count - 1;
    TaskButtonClickAction(false, false);
}

// ---- Closing ----

void TaskWindow::OnTaskAnimationComplete() {
    TaskController::Instance->EndBuilding();
    EndFirstBuild();
}

void TaskWindow::CloseTasksPopup(std::function<void()> OnComplete) try {
    Run(TaskPopUpDogExit());
    OnClickCloseTreasureBoxRewardToolTip();
    DashboardTutorial::Instance->GiveUpTaskTutorial();
    const bool isBuilding = std::exchange(TaskController::Instance->TaskBuildingStart, false);
    const bool lacksStars = std::exchange(TaskController::Instance->IsTaskIncomplete, false);
    if (!isBuilding) EndFirstBuild();

    Extends::ClosePopup(TaskPopup, [self = Ref(this), goesOn = isBuilding || lacksStars, OnComplete] {
        if (!self) return;
        LiftStars(0);
        if (!goesOn && !self->IsFromTaskPopup) {
            // Who closes it although a task could be paid is left in peace for a few levels.
            const bool isSpent = CastleButton::CheckAllPosibleTaskCompleted();
            SetAreaCooldownLevel(isSpent ? 0 : CurrentLevelIndex() + FirebaseData::GetAreaCooldownLevels());
            DashboardTutorial::Instance->IsFirstBuildTaskCompleted = true;
        }
        if (OnComplete) OnComplete();
    });
    if (!isBuilding) Closing::Click();
    Closing::CloseSound();
} catch (...) {
    if (OnComplete) OnComplete();
    AnalyticsSDK::LogException("DashboardConfig.CloseTasksPopup");
}

void TaskWindow::OnHowToPlayButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    IsFromTaskPopup = true;
    CloseTasksPopup([this] {
        IsFromTaskPopup = false;
        DashboardTutorial::Instance->OpenHowToPlay();
    });
}

// ---- What the area's chest holds ----

void TaskWindow::OnClickTreasureBoxInTaskPopup() {
    if (ProcessConfig::IsBusy()) return;
    auto chest = FirebaseData::GetAreaRewards(CurrentAreaUnlockedIndex());
    if (!chest) return;
    chest->AddOptionalRewards(true);
    RewardCell::Fill(CurrentAreaRewardParent, Reward::AllOf(chest->NestedRewards, chest->NestedRewardsQuantity));
    Closing::Click();
    AreaCompleteRewardToolTip->SetActive(true);
}

void TaskWindow::OnClickCloseTreasureBoxRewardToolTip() {
    RewardCell::Fill(CurrentAreaRewardParent, {});
    AreaCompleteRewardToolTip->SetActive(false);
}

// ---- The dog looks on ----

Task<> TaskWindow::TaskPopUPDogEnter() {
    TaskPopUpDog->Object().SetActive(CoinHarvestUI::IsDogFeedSystemEnabled());
    co_await Seconds(0.15);
    TaskPopUpDog->Play("entry");  // his idle loop follows
}

Task<> TaskWindow::TaskPopUpDogExit() {
    TaskPopUpDog->Play("exit");
    co_await Seconds(0.1);
    TaskPopUpDog->Object().SetActive(false);
}
