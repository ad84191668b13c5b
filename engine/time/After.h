#pragma once

#include <functional>

#include "engine/time/Wait.h"

// Does something after so many seconds of real time: Run(After(0.5, [this] { Open(); }));
inline Task<> After(double seconds, std::function<void()> action) {
    co_await RealSeconds(seconds);
    action();
}
