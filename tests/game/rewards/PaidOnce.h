#pragma once

#include <functional>
#include <string_view>

#include "game/rewards/Reward.h"
#include "tests/Game.h"

// A claim, as a test plays it.
struct Claim {
    std::function<void(Game&)> Start;    // in every life: waits until the game can be played; otherwise for a level or home
    std::function<void(Game&)> Prepare;  // in the first: makes the reward due. What it changes in the record is saved.
    std::function<void(Game&)> Take;     // claims it to the end if it is offered, and does nothing if it isn't
    List<Reward> Pays;
    std::function<std::string()> Brings = nullptr;  // what else must be the same in the end
    std::string_view Scene = "Scenes/SplashScreen";
};

// Ends the game just before and just after each save that taking the reward brings about, next to a payment also between two
// preferences, and once when all is over. Each time it starts the game again, takes what is still offered, and expects that the
// player has the reward exactly once, and all else as if nothing had happened. The test makes
// no Game of its own. At level 1 every start hands out the first coins anew: prepare a later level.
//   ExpectPaidOnce({.Prepare = MakeBonusDue, .Take = [](Game& game) { ... }, .Pays = {{"coins", 500}, {"undo", 2}}});
void ExpectPaidOnce(const Claim& claim);
