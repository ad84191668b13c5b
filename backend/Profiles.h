#pragma once
#include <string>

#include "engine/data/DateTime.h"
#include "game/social/leaderboard/GlobalLeaderboardUser.h"

// What others may know of a player: name, look and statistics.
namespace Backend {

struct Account;
struct SimulatedPlayer;

GlobalLeaderboardUser ProfileOf(const SimulatedPlayer& player, DateTime now);
GlobalLeaderboardUser ProfileOf(const Account& account);

std::string DateText(DateTime time);  // ISO 8601, for a time in UTC

}
