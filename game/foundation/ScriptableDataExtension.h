#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace ScriptableDataExtension {

// Lifts an object out of the order of its screen.
inline void AddCanvas(SceneObject& object, int sortOrder) {
    Ref<Canvas> canvas = object.Get<Canvas>();
    if (!canvas) canvas = object.Add<Canvas>();
    canvas->SetLifts(true);
    canvas->SetOrder(sortOrder);
}

}
