#include "game/screens/ProcessConfig.h"

#include "engine/scene/Stage.h"
#include "engine/time/After.h"
#include "game/analytics/SessionManager.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"

COMPONENT(ProcessConfig);
ENLIST(ProcessConfig::BlockingAnimations, Animating::IsAny);

bool ProcessConfig::InProcess(bool IsPopupException) const {
    if (BusyReasons.Any() || !InputController::CanInput) return true;
    if (IsRebooting || IsLogging || IsPopupProcessing || IsSceneUpdating || IsDownloading || IsViewing || IsAdDisplaying)
        return true;
    return BlockingAnimations.Any() && !IsPopupException;
}

void ProcessConfig::ResetProcess() {
    IsDownloading = IsSceneUpdating = IsPopupProcessing = false;
    IsViewing = IsAdDisplaying = IsAreaViewLoading = false;
    MovingCards.clear();
    Animating::EndAll();
}

bool ProcessConfig::IsViewAreaAllow() const {
    return StackExtension::IsZoomable() && !IsDownloading && IsViewing && !ServerDataConfig::Data()->Area->IsAreaCompleted;
}

// To come back from the device's question about notifications is no return to the game: its answer may bring a popup.
ENLIST(SessionManager::OnReturnToHome, [] {
    const Ref<NotificationPermissionManager>& permission = NotificationPermissionManager::Instance;
    if (!permission || !permission->IsAwaited()) ProcessConfig::Instance->SetCurrentTrigger(::TriggerName::FOREGROUND);
});

void ProcessConfig::SetCurrentTrigger(::TriggerName triggerName) {
    TriggerName = triggerName;
    switch (triggerName) {
        case TriggerName::LEVEL_WIN:
        case TriggerName::LEVEL_LOSE:
        case TriggerName::LEVEL_ABANDON:
        case TriggerName::DAVI_LEVEL_WIN: OnLevelEndTrigger(); break;
        default: break;
    }
    OnTriggerChange(triggerName);
}

void ProcessConfig::SetEvent(std::function<void()> action, float Seconds) { Run(After(Seconds, std::move(action))); }

void ProcessConfig::OnCreate() {
    Instance = this;
    Object().SetParent(Stage::Kept());
}
