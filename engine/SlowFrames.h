#pragma once

#include <string>

// Finds the frames that stutter, and what a frame costs otherwise: bench/slow_frames.py plays the stories with it and tells what
// the time went into.
namespace SlowFrames {

// From now on each frame adds a line to the file, with where the main thread was if the frame kept it busy for longer than that.
// Without a window, frames are drawn all the same, up to what the graphics card would get.
void Watch(const std::string& file, double milliseconds);
bool AreWatched();

// The frame loop
void Begin();
void End();

// Without a window, a frame waits until other threads and servers have answered all that is asked of them. In play it doesn't
// wait, and what one answer asks for comes with a later frame.
void Part();
struct Aside {
    Aside();
    ~Aside();

private:
    double since_;
};

}
