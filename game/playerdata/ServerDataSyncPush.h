#pragma once

#include "engine/data/Shared.h"
#include "engine/time/Task.h"
#include "game/playerdata/sync/PushResult.h"

namespace Dozarodev::Sync {
class ServerDataSyncLayer;
}
namespace ServerDataConfig {
struct ServerData;
}

namespace ServerDataSyncPush {

// Hands the player's record as it is now to the save sync. Never fails: the result tells.
Task<Dozarodev::Sync::PushResult> PushAsync(Dozarodev::Sync::ServerDataSyncLayer* layer,
                                            Shared<ServerDataConfig::ServerData> record, int timeoutSeconds);

}
