#include "game/screens/BackgroundConfig.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Persist.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(BackgroundConfig);

void BackgroundConfig::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void BackgroundConfig::OnPause(bool paused) try {
    if (!paused) {
        IsGameInBackground = false;
        return;
    }
    if (!ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::IsGameSceneActive()) return;
    if (!ServerDataConfig::IsGameActive()) return;
    const auto& process = ProcessConfig::Instance;
    if (process && (process->IsRebooting || process->IsLogging)) return;  // the record is changing hands
    IsGameInBackground = true;
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("BackgroundConfig.OnPause");
}

void BackgroundConfig::OnDestroy() { SceneObject::Destroy(Object()); }
