#pragma once

#include "engine/data/NotBuiltYet.h"

// Signing in with a social network.
namespace FBLogin {

inline void Init() { NotBuiltYet(); }

}
