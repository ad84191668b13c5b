#pragma once

#include "engine/scene/Component.h"

// Puts the store's offer for a player who is about to lose into a popup.
namespace FailOfferLoader {

// Each time that popup is shown. The view stays below `parent`, hidden while there is nothing to offer.
Task<> LoadAsync(Ref<SceneObject> parent);
// Takes the view away. The next one is loaded anew, and counts as a new showing.
void Release(Ref<SceneObject> parent);

}
