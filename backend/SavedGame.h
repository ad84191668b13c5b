#pragma once
#include <cstdint>
#include <optional>
#include <string>

class Json;

namespace Backend {

class Database;
struct Account;

// A player's record as the game sends it; refuses what can't be read.
Json RecordFrom(const std::string& gameData);

// The level a player's record has reached; nothing for what is no such record.
std::optional<int64_t> LevelOf(const Json& record);

// Whether the saved game has gone further than a device that doesn't know its latest version. At the same level the
// device that saved last goes on: it only missed an answer, while any other would undo what that one did.
bool IsAhead(const Account& account, int64_t level, const std::string& device);

// Makes the record the account's saved game, as its next version.
void Take(Database& store, Account& account, const Json& record, const std::string& device);

// What was paid for is the account's, whichever device's record goes on. The server keeps it beside that record, from refused
// ones too, and every login hands it out: the game adds what its own record hasn't had (game/playerdata/PaidOrders.h).
void KeepPaidOrders(Database& store, const Account& account, const Json& record);
Json PaidOrdersOf(Database& store, const Account& account);

}
