#include "game/startup/ProcessConfig.h"

#include "engine/scene/Stage.h"
#include "game/dashboard/DashboardAutoOpen.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/trainrace/TrainRaceStreakMeterOverlay.h"
#include "game/hud/FirstTimeUserInterface.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ServerData.h"
#include "game/specials/undo/UndoManager.h"
#include "game/startup/InputController.h"
#include "game/startup/StackManager.h"

COMPONENT(ProcessConfig);

static bool IsUndoing() {
    const Ref<UndoManager>& undo = UndoManager::Instance;
    return undo && (undo->Is_Undo_Task_Following || undo->Is_Undo_Task_Running);
}

static bool AreExtraCardsComing() {
    return (GameUIManager::Instance && GameUIManager::Instance->IsPlusFiveCardsAdding) ||
           (StreakRewardManager::Instance && StreakRewardManager::Instance->IsExtraCardRewardEnable);
}

bool ProcessConfig::InProcess(bool IsPopupException) const {
    if (const Ref<GameManager>& level = GameManager::Instance)
        if (IsUndoing() || level->Current_Game_State == Game_States::PAUSE || AreExtraCardsComing()) return true;
    if (!InputController::CanInput) return true;
    if (IsRebooting || IsLogging || IsPopupProcessing || IsSceneUpdating || IsDownloading || IsViewing || IsAdDisplaying)
        return true;
    return (IsAnimationPlaying || IsTrainRaceTicketAnimationBlocking()) && !IsPopupException;
}

bool ProcessConfig::InBombProcess(bool /*IsPopupException*/) const {
    if (const Ref<GameManager>& level = GameManager::Instance)
        if (!StackExtension::IsNullable() || AreExtraCardsComing() || level->IsFishCardAnimation ||
            level->Current_Game_State != Game_States::PLAY ||
            (FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay()))
            return true;
    if (!InputController::CanInput) return true;
    return IsPopupProcessing || IsSceneUpdating || IsDownloading || IsViewing || IsAdDisplaying;
}

bool ProcessConfig::IsTrainRaceTicketAnimationBlocking() {
    return TrainRaceStreakMeterOverlay::IsTicketAnimationInFlight && TrainRaceLogic::IsRaceActive();
}

void ProcessConfig::ResetProcess() {
    IsDownloading = IsSceneUpdating = IsPopupProcessing = IsWaitingToClearDependendCards = false;
    IsViewing = IsAdDisplaying = IsAreaViewLoading = IsAnimationPlaying = false;
    MovingCards.clear();
}

bool ProcessConfig::IsViewAreaAllow() const {
    return StackExtension::IsZoomable() && !IsDownloading && IsViewing && !ServerDataConfig::Data()->Area->IsAreaCompleted;
}

void ProcessConfig::SetCurrentTrigger(::TriggerName triggerName) {
    TriggerName = triggerName;
    switch (triggerName) {
        case TriggerName::LEVEL_WIN:
        case TriggerName::LEVEL_LOSE:
        case TriggerName::LEVEL_ABANDON:
        case TriggerName::DAVI_LEVEL_WIN: OnLevelEndTrigger(); break;
        default: break;
    }
    if (DashboardAutoOpen::Instance) DashboardAutoOpen::Instance->OnTriggerChange(triggerName);
}

static Task<> After(double seconds, std::function<void()> action) {
    co_await RealSeconds(seconds);
    action();
}

void ProcessConfig::SetEvent(std::function<void()> action, float Seconds) { Run(After(Seconds, std::move(action))); }

void ProcessConfig::OnCreate() {
    Instance = this;
    Object().SetParent(Stage::Kept());
}
