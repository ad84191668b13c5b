#pragma once

#include "engine/data/NotBuiltYet.h"

// What the player hears and feels of the train race during a level.
namespace TrainRaceFeedback {

inline void PlayTicketEarned() { NotBuiltYet(); }

}
