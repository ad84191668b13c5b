#pragma once
#include <cstdint>
#include <optional>
#include <string>

class Json;

namespace Backend {

struct Account;

// A player's record as the game sends it; refuses what can't be read.
Json RecordFrom(const std::string& gameData);

// The level a player's record has reached; nothing for what is no such record.
std::optional<int64_t> LevelOf(const Json& record);

// Whether the saved game has gone further than a device that doesn't know its latest version. At the same level the
// device that saved last goes on: it only missed an answer, while any other would undo what that one did.
bool IsAhead(const Account& account, int64_t level, const std::string& device);

// Makes the record the account's saved game, as its next version. What was paid for before stays in it.
void Take(Account& account, Json record, const std::string& device);

}
