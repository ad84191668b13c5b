#pragma once

#include "engine/data/NotBuiltYet.h"

// Features that keep templates for later popups drop them here when the scene changes.
namespace LazyTemplateCacheRegistry {

inline void ClearAll() { NotBuiltYet(); }

}
