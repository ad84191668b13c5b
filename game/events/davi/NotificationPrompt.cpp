#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/events/davi/DaviLevels.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

// After the dog's first meal, the player is asked once whether the game may tell when he is hungry.

static constexpr int LevelsWhileTheDogIsNew = 20;

static bool IsDue() {
    const auto& player = ServerDataConfig::Player();
    if (!player.hasCompletedFirstDaviFeed || player.hasSeenDaviNotifPrompt) return false;
    if (!ExperimentHelper::GetDaviNotifPermissionPromptValue() || ServerDataConfig::IsNotificationPermissionGranted())
        return false;
    return ServerDataConfig::CurrentLevelIndex() <= DaviLevels::KennelReveal() + LevelsWhileTheDogIsNew;
}

static void Ask() try {
    ServerDataConfig::Player().hasSeenDaviNotifPrompt = true;
    ServerConfig::Instance->SaveLocalData();
    DashboardAutoOpen::Instance->Run(NotificationPermissionManager::Instance->ShowPopup(
        nullptr, nullptr, LocalizationData::GetLocalizedString(Localize::TEXT_DESCRIPTION_DAVI_NOTIF_PROMPT)));
} catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen.GetDaviNotifPermission");
}

ENLIST(PopupCatalogue, {PopupName::DAVI_NOTIF_PERMISSION, IsDue, Ask});
