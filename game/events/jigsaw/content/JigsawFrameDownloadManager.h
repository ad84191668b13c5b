#pragma once

#include <set>
#include <string>

// The profile frames that puzzles give. Each is a template that is downloaded under its id.
namespace JigsawFrameDownloadManager {

std::set<std::string> AllJigsawFrameIds();  // of all themes, as the schedule is now
// The frame that the player wears first, then those that they own or can win now; the others only onto the device.
void StartDownloadAllFrames();

}
