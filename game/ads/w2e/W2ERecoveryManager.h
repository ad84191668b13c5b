#pragma once

#include <functional>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/W2ERecoveryRecord.h"

// Sees to it that a player gets the reward of an ad during which the app was ended.
namespace W2ERecoveryManager {

// Three more cards, earned just before the app was ended
inline bool HasValidPlusThreeRecovery() { return NotBuiltYet(); }
inline void ExecutePlusThreeRecovery(std::function<void()> /*done*/) { NotBuiltYet(); }
inline void InitializeWithDependencies() { NotBuiltYet(); }
inline void CreateRecord(AdPlacement /*placement*/, const List<W2ERecoveryRewardItem>& /*rewards*/) { NotBuiltYet(); }

}
