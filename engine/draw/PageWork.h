#pragma once

#include <functional>
#include <optional>

#include "engine/draw/Atlas.h"

// Drawing what a frame shows for the first time: each picture and letter gets its place on a page at once, and its pixels at the
// end of the frame, by all cores together.
namespace PageWork {

struct Job {
    Patch patch;
    int pixels = 0;                  // how much there is to do
    std::function<bool()> draw;      // on any thread; false when it can't, or throws
    std::function<void(bool)> done;  // then on the main one, with that answer
    bool canWait = false;            // meanwhile it is shown in another size
};

void Ask(Job job);

// Gives a place back, once nobody draws there any more.
void Release(Patch& patch);

// With a limit, what takes longer appears a frame or two later; false: until then there is nothing in the place of some.
bool Finish(std::optional<double> atMostMilliseconds = {});

}
