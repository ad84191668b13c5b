#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"

// When the store offers a pack to a player who is about to lose.
namespace FailOfferExperimentHelper {

inline bool IsFailOfferPackId(const std::string& /*productId*/) { return NotBuiltYet(); }
inline bool IsImpressionLogged() { return NotBuiltYet(); }
inline void RecordFailOfferRejection() { NotBuiltYet(); }

}
