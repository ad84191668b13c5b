#pragma once

#include "engine/scene/Event.h"
#include "game/social/look/Look.h"

// Tells whoever shows the player's look that it has changed.
namespace EventDelegatesManager {

inline Event<const Look&> OnProfileUpdate;

// Change the record first.
inline void PublishProfileUpdate() {
    if (!OnProfileUpdate.IsEmpty()) OnProfileUpdate(Look::Own());
}

}
