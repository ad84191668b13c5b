#pragma once

#include "engine/data/NotBuiltYet.h"

// Signing in with a social network.
namespace FBLogin {

inline void Init() { NotBuiltYet(); }
inline bool IsSignedIn() { return NotBuiltYet(); }
inline void LogIn(bool /*isButtonClick*/) { NotBuiltYet(); }
inline void OnSignInSilently() { NotBuiltYet(); }
inline void OnSignOut() { NotBuiltYet(); }

}
