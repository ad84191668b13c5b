#pragma once

#include "engine/time/Task.h"

// Plays levels by the game's own hints, with a finger like a player's. Stories and tests use it:
//   level 12     opens that level
//   play         plays it to its end; `play 3` makes three moves
namespace HintPlayer {

// Ends with an empty table, an empty talon without a match, or after that many moves. Throws when the game gets stuck.
Task<> Play(int moves = 1000);

}
