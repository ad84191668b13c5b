#pragma once

#include <string>

// Finds the frames that stutter: bench/slow_frames.py plays the stories with it and tells what their time went into.
namespace SlowFrames {

// From now on each frame that keeps the main thread busy for longer than that adds a line to the file. Without a window, frames
// are drawn all the same, up to what the graphics card would get.
void Watch(const std::string& file, double milliseconds);
bool AreWatched();

// The frame loop
void Begin();
void End();

}
