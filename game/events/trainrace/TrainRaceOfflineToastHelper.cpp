#include "game/events/trainrace/TrainRaceOfflineToastHelper.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardToast.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"

namespace TrainRaceOfflineToastHelper {

bool IsOnline() { return NetworkData::CanReachServer(); }

bool IsOnlineOrShowToast() {
    if (IsOnline()) return true;
    ShowOfflineToast();
    return false;
}

void ShowOfflineToast() try {
    if (const Ref<DashboardToast>& toast = DashboardToast::Instance)
        toast->Run(toast->Show(LocalizationData::GetLocalizedString(Localize::NO_INTERNET_TOAST_TRAIN_RACE)));
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceOfflineToastHelper.ShowOfflineToast");
}

}
