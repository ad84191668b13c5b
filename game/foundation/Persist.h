#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"

// For components of which there is one for the whole run: the first becomes `Instance` and stays when the scene changes.
// False for a later one, which a scene brings along each time it is opened.
template <class T>
bool Persist(T& component) {
    if (T::Instance) return false;
    T::Instance = component;
    component.Object().SetParent(Stage::Kept());
    return true;
}
