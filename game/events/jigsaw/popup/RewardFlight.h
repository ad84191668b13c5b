#pragma once

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"
#include "game/rewards/Payment.h"

class PuzzleTokenHUD;
class SceneObject;

// How a puzzle's rewards, which are paid already, get from their items to their counters.
namespace RewardFlight {

struct Manner {
    float CoinDelay = 0;  // between their burst and their flight
    float LifeScale = 0.3f;
    float WaitWithCoins = 0, WaitWithoutCoins = 1.5f;  // after the last has left
    Ref<PuzzleTokenHUD> Tokens;                        // without one, tokens vanish where they are
};
// The items come from a pool that both reward screens share, and SendOff gives them back.
void InitializePool();
void Fill(const Ref<SceneObject>& panel, const List<Reward>& rewards);  // as high as the panel

Task<> SendOff(Payment paid, Ref<SceneObject> cells, Manner manner);

// Those among them; the player must be able to tap for that.
Task<> OpenEnvelopes(Payment paid);

void LogViewed(const SceneObject& screen, const List<Reward>& rewards);

}
