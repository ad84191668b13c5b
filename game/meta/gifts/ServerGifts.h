#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "engine/time/Task.h"

namespace ServerDataConfig {
struct RewardGrantData;
}

// What the server gives a player. Two devices may play for one account, and only one of their records goes on. So each record
// lists the gifts that it has had, the server keeps them all, and after each login the player is offered those that are missing.
namespace ServerGifts {

Shared<ServerDataConfig::RewardGrantData> Next();  // none when the record has had them all
void MarkCollected(const std::string& id);         // in the save that pays it
Task<> Acknowledge();                              // tells the server of those that it hasn't heard of

}
