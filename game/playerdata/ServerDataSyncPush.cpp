#include "game/playerdata/ServerDataSyncPush.h"

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"

using namespace Dozarodev::Sync;

Task<PushResult> ServerDataSyncPush::PushAsync(ServerDataSyncLayer* layer, Shared<ServerDataConfig::ServerData> record,
                                               int timeoutSeconds) try {
    if (!record) co_return PushResult{.Reason = "NullData"};
    if (!layer) throw MissingReference("There is no save sync");
    co_return co_await layer->PushAsync(ToDocument(*record), timeoutSeconds);
} catch (...) {
    AnalyticsSDK::LogException("ServerDataSyncPush.PushAsync");
    co_return PushResult{.Reason = "Unexpected"};
}
