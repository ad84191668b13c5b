#pragma once

#include "engine/scene/Event.h"

// The app's coming and going, for what lives outside any scene. Listeners hear of it after all components, and before the
// engine brings files and preferences to the disk.
namespace LifecycleController {

inline Event<bool> OnPauseChanged;  // true: the app goes to the background
inline Event<> OnQuit;

}
