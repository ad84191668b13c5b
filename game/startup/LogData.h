#pragma once

#include "game/playerdata/ServerConfig.h"

namespace LogData {

inline bool IsLogEnable = false;

// Whether the player is a tester of our own
inline bool IsInternalUser() {
    const Ref<ServerConfig>& server = ServerConfig::Instance;
    return IsLogEnable || (server && server->Server == ServerDataConfig::ServerMode::Developer);
}

}
