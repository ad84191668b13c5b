/*
 * Sends the record through the sync layer, which SaveGlobalData creates on first need and then
 * keeps. The push runs as a task of its own and reports its result to analytics, not to whoever
 * asked for the save.
 */
#include "game/playerdata/ServerConfig.h"
#include "engine/data/Preferences.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerDataSyncPush.h"
#include "game/playerdata/SyncAdapters.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"

using namespace Dozarodev::Sync;
using namespace Constants;

std::string ServerConfig::GetAuthToken() { return Preferences::GetText(PlayerPrefsKeys::TOKEN); }

void ServerConfig::CreateSyncLayer() {
    syncLayer = std::make_shared<ServerDataSyncLayer>(std::make_unique<DefaultSyncHttpClient>(),
                                                      std::make_unique<ServerConfigSyncEnvironment>(),
                                                      std::make_unique<DefaultSyncAnalytics>());
    // The stored snapshot is loaded before the layer is enabled, so the first push already has it
    // to work with.
    syncLayer->LoadPersistedSnapshot();
    syncLayer->IsEnabled = true;
}

Task<> ServerConfig::SaveGlobalDataViaSyncLayer(int timeoutSeconds) {
    // Lowers the flag when the task ends, whichever way that is.
    Hold busy(IsRequestActive);
    try {
        PushResult result = co_await ServerDataSyncPush::PushAsync(syncLayer.get(), ServerData, timeoutSeconds);
        AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT,
                                       {.kingdom = "SaveGlobalDataViaSyncLayer",
                                        .phylum = result.Ok ? API::Result::SUCCESS : API::Result::FAILURE,
                                        .analyticsClass = result.Mode,
                                        .order = result.Reason,
                                        .family = AnalyticsSDK::NowText()});
    } catch (...) {
        // SaveGlobalData doesn't wait for this task, so an exception has to be dealt with here.
        AnalyticsSDK::LogException("ServerConfig.SaveGlobalDataViaSyncLayer");
    }
}
