#pragma once

#include "engine/data/NotBuiltYet.h"

// The profile frames that puzzles give.
namespace JigsawFrameDownloadManager {

inline void StartDownloadAllFrames() { NotBuiltYet(); }

}
