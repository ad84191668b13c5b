/*
 * Reads and writes two integers under fixed preference keys; a setter replaces the value, so
 * counting up means reading it first.
 */
#pragma once

#include "engine/data/Preferences.h"

namespace Utils::SessionManager {

// Two counters that outlive the app
inline int Session() { return Preferences::GetInt("Session"); }
inline void SetSession(int value) { Preferences::SetInt("Session", value); }
inline int ForceKillFromPlayScreen() { return Preferences::GetInt("ForceKillFromPlayScreen"); }
inline void SetForceKillFromPlayScreen(int value) { Preferences::SetInt("ForceKillFromPlayScreen", value); }

}
