#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"

// Tells whoever shows the player's look that it has changed.
namespace EventDelegatesManager {

inline void PublishProfileUpdate(const std::string& /*avatar*/, const std::string& /*frame*/, const std::string& /*badge*/,
                                 const std::string& /*name*/) {
    NotBuiltYet();
}

}
