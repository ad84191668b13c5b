#pragma once

#include "engine/data/NotBuiltYet.h"

// The pictures of the puzzles that come next.
namespace JigsawThemeDownloadManager {

inline void DownloadInitialThemes() { NotBuiltYet(); }

}
