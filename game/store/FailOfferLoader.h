#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Puts the store's offer for a player who is about to lose into a popup.
namespace FailOfferLoader {

inline Task<> LoadAsync(Ref<Component> /*host*/, Ref<SceneObject> /*parent*/) {
    NotBuiltYet();
    co_return;
}

}
