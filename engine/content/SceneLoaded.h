#pragma once

#include "engine/scene/Event.h"

class SceneObject;

// Templates::MakeScene has put this scene in place of the last.
inline Event<const SceneObject&> SceneLoaded;
