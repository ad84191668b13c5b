#pragma once

#include <set>
#include <string>

#include "engine/data/NotBuiltYet.h"

// The profile frames that puzzles give.
namespace JigsawFrameDownloadManager {

std::set<std::string> AllJigsawFrameIds();  // of all themes
inline void StartDownloadAllFrames() { NotBuiltYet(); }

}
