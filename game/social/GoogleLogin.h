#pragma once

#include "engine/data/NotBuiltYet.h"

// Signing in with a Google account.
namespace GoogleLogin {

inline bool IsSignedIn() { return NotBuiltYet(); }
inline void OnSignIn() { NotBuiltYet(); }
inline void OnSignInSilently() { NotBuiltYet(); }
inline void OnSignOut() { NotBuiltYet(); }

}
