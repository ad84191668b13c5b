#include "game/playerdata/LogData.h"

#include "game/foundation/Settings.h"
#include "game/playerdata/ServerConfig.h"

bool LogData::IsInternalUser() {
    const Ref<ServerConfig>& server = ServerConfig::Instance;
    return Settings::Text("internal_build") == "yes" || (server && server->Server == ServerDataConfig::ServerMode::Developer);
}
