#pragma once

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"
#include "game/rewards/Payment.h"

class Arc;
class RewardCell;

// The rewards in an arc above an open chest, for every screen that has one.
namespace ChestArc {

using Cells = List<Ref<RewardCell>>;

Cells Fill(Arc& arc, const List<Reward>& rewards);  // in this order, and unseen as yet
void Spread(Arc& arc);                              // all that stands in it, around the top
void JumpOut(const Cells& cells, Vector3 chest);

bool IsCoins(const Ref<RewardCell>& cell);
void ShrinkCoins(const Cells& cells);
Task<> SendOff(Payment paid, Cells cells);  // the coins first, then the others in their order; over when all have landed

}
