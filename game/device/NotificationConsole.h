#pragma once

#include "engine/data/NotBuiltYet.h"

// The notifications that the device will show while the game is closed.
namespace NotificationConsole {

inline void Initilize() { NotBuiltYet(); }  // reads anew which were shown and which are due
inline void UpdateAllNotificationsWithLocalization() { NotBuiltYet(); }

}
