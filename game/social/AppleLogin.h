#pragma once

#include "engine/data/NotBuiltYet.h"

// Signing in with an Apple account.
namespace AppleLogin {

inline bool IsSignedIn() { return NotBuiltYet(); }
inline void SignInWithApple() { NotBuiltYet(); }
inline void OnSignOut() { NotBuiltYet(); }

}
