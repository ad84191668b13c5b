#pragma once

#include "engine/data/NotBuiltYet.h"

// The popup that says in a level that the store can't be reached.
namespace StoreInitFailPopupLoader {

inline void Destroy() { NotBuiltYet(); }

}
