#include "game/dashboard/DashboardToast.h"
#include "game/foundation/Enlist.h"
#include "game/screens/Popups.h"

ENLIST(Extends::OnPopupOpens, [] {
    if (DashboardToast::Instance) DashboardToast::Instance->Hide();
});
