#pragma once

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"
#include "game/rewards/Payment.h"

class PuzzleTokenHUD;
class SceneObject;

// How a puzzle's rewards, which are paid already, get from their cells to their counters.
namespace RewardFlight {

struct Manner {
    float CoinDelay = 0;  // between their burst and their flight
    float LifeScale = 0.3f;
    float WaitWithCoins = 0, WaitWithoutCoins = 1.5f;  // after the last has left
    Ref<PuzzleTokenHUD> Tokens;                        // without one, tokens vanish where they are
};
Task<> SendOff(Payment paid, Ref<SceneObject> cells, Manner manner);

// Those among them; the player must be able to tap for that.
Task<> OpenEnvelopes(Payment paid);

void LogViewed(const SceneObject& screen, const List<Reward>& rewards);

}
