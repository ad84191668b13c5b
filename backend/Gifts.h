#pragma once
#include <cstdint>

class Json;

namespace Backend {

class Database;

// What the makers send a player: a list of {Id, IsRewardCollected, Header, Description, Rewards}, until it is collected.
Json GiftsFor(Database& store, int64_t account);
void Give(Database& store, int64_t account, const Json& gift);

}
