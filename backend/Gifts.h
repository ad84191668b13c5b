#pragma once
#include <cstdint>
#include <string>

class Json;

namespace Backend {

class Database;

// What the makers send a player: a list of {Id, IsRewardCollected, Header, Description, Rewards}. Once one is collected, only a
// record that lacks it gets it again.
Json GiftsFor(Database& store, int64_t account);
void Give(Database& store, int64_t account, const Json& gift);
// A new gift of "coins=500,undo=2"; throws when that is written otherwise.
Json MakeGift(const std::string& rewards, const std::string& header, const std::string& description);
int GiveToAll(Database& store, const Json& gift);  // tells to how many

}
