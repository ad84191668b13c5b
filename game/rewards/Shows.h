#pragma once

#include <functional>
#include <string>

#include "engine/scene/Ref.h"
#include "engine/time/Running.h"
#include "game/rewards/Payment.h"

// How rewards that were paid get to their counters, at home or in a level. A show only shows. Each starts at once and belongs to
// the scene: it outlives the popup that it came from, always comes to an end, and can be awaited or left alone.
//
// A `cell` is any object whose first child is its picture, such as a Rewards/Cell. That child is hidden and a copy flies.

// ---- Flights ----

struct CoinShower {
    Ref<SceneObject> From;  // otherwise the middle of the screen
    int Count = 8;
    float DelayAfterExplosion = 0;
    bool Explodes = true;               // otherwise they pour out one by one
    std::function<void()> FirstLanded;  // the counter begins to run then
    std::function<void()> AllLanded;
};
// Coins burst and fly to the counter, where the payment's next coin reward lands with the first of them. Takes 1.8 seconds.
Running ShowCoins(Payment paid, CoinShower shower = {});
// The same after 0.125 seconds, in which `CoinReward`, if there is one, shrinks away
Running AnimateCoinsToHUDForRewards(Payment paid, Ref<SceneObject> CoinReward = nullptr, float delayAfterExplosion = 0);

// One reward of the payment, from its cell to where it belongs: coins burst out of it, infinite lives fly to the lives, pieces
// and envelopes vanish where they are, all else flies into the level button (0.85 seconds).
Running AnimateRewardToHUD(Payment paid, Ref<SceneObject> cell, const std::string& RewardName);
Running AnimateCoinRewardsToHUD(Payment paid, Ref<SceneObject> CoinRewardItem);
// `delay`: until it takes off; `LifeScale`: how large a heart arrives
Running AnimateInventoryRewardsToHUD(Payment paid, Ref<SceneObject> RewardItem, const std::string& RewardName,
                                     float delay = 0.25f, float LifeScale = 0.3f);
// All of them, one after the other: each RewardCell at or below `cells`, in order. Ends when the last has landed.
Running AnimateRewardsToHUD(Payment paid, Ref<SceneObject> cells, float secondsApart = 0.125f);

// ---- Screens. The game is busy while they are shown, and they hear taps whoever has locked the input. ----

struct ChestShow {
    bool OpensByItself = false;  // the tap that collects is always needed
    std::string Chest;           // its look: "chestbox2"
    std::string Title;           // above it, in the player's language
    bool IsOverPopup = false;    // higher and without a backdrop; RewardController::TapToContinue collects as a tap does
};
// A chest jumps in and opens into an arc of the rewards; a tap sends them off.
Running ShowChest(Payment paid, ChestShow show = {});

// The rewards side by side under a title and a line of text, both in the player's language; a tap sends them off.
Running ShowRewards(Payment paid, std::string title, std::string text = "");
