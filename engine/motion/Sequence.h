#pragma once

#include "engine/motion/Tween.h"

// Several movements as one, each at its time:
// co_await Sequence().Append(MoveTo(a, ...)).Join(ScaleTo(a, ...)).Gap(0.2).Append(FadeTo(b, ...));
// It takes all options of a tween after its parts are in: a delay, loops, real time, a call at the end.
class Sequence : public Tween {
public:
    Sequence();

    Sequence& Append(Tween tween);                                            // after all that is in it so far
    Sequence& Join(Tween tween);                                              // together with the last one appended
    Sequence& Insert(double at, Tween tween);                                 // at a time of its own
    Sequence& Gap(double seconds);                                            // nothing happens meanwhile
    Sequence& Call(std::function<void()> call, Here from = Here::current());  // after all that is in it so far
};
