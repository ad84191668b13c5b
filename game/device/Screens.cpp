#include "game/device/NotificationPermissionManager.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

ENLIST(Ways, {"DailyBonusNotif", WhenShown, By<&NotificationPermissionManager::OnCancelNotificationClick, false>});
