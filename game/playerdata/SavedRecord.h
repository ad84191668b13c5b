#pragma once

#include "engine/data/Shared.h"

class Json;
namespace ServerDataConfig {
struct ServerData;
}

// The player's record as it comes from outside: from this device's save or from the game server. Whatever is found there, the
// game can go on with what these calls give.
namespace SavedRecord {

// One for a player of whom nothing is known yet.
Shared<ServerDataConfig::ServerData> New();
// Nothing for a document that is no player's record. Sections that are missing or damaged are made new.
Shared<ServerDataConfig::ServerData> From(const Json& document);

// This device's save, or its last good copy; nothing when there is none that can be read.
Shared<ServerDataConfig::ServerData> ReadLocal();
// The same, or else the record with which the player began here.
Shared<ServerDataConfig::ServerData> SearchData();

}
