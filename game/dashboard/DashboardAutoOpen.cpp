#include "game/dashboard/DashboardAutoOpen.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/foundation/Enlist.h"
#include "game/screens/ProcessConfig.h"

ENLIST(ProcessConfig::OnTriggerChange, [](TriggerName trigger) {
    if (DashboardAutoOpen::Instance) DashboardAutoOpen::Instance->OnTriggerChange(trigger);
});

ENLIST(NotificationPermissionManager::IsDaviPrompt,
       [] { return bool(DashboardAutoOpen::GoOnIfCurrent({PopupName::DAVI_NOTIF_PERMISSION})); });

void DashboardAutoOpen::GoOn() {
    if (Instance) Instance->OnEventComplete();
}

std::function<void()> DashboardAutoOpen::GoOnIfCurrent(std::initializer_list<PopupName> names) {
    if (Instance && Instance->CurrentEvent)
        for (const PopupName name : names)
            if (Instance->CurrentEvent->popupName == name) return GoOn;
    return nullptr;
}
