#pragma once

#include <functional>

struct Data;

// Plays a deal of a level from the first card to the last and tells whether it was won. The same number is the same deal.
using Player = std::function<bool(const Data& level, int deal)>;

// Follows the game's hints on a plain deal: no boosters, no streak rewards, and no values chosen for or against the player.
bool PlayPlainDeal(const Data& level, int deal);

// Plays the same deals as someone new to the game: any card that matches.
bool PlayCarelessly(const Data& level, int deal);
