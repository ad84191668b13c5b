#include "engine/time/Clock.h"

#include <atomic>

namespace {
double now = 0, delta = 0, realDelta = 0;
std::atomic<double> realNow = 0;  // the game server, on threads of its own, goes by it in tests
float scale = 1;
long frame = 0;
}

double Clock::Now() { return now; }
double Clock::RealNow() { return realNow; }
float Clock::Delta() { return static_cast<float>(delta); }
float Clock::RealDelta() { return static_cast<float>(realDelta); }
long Clock::Frame() { return frame; }
float Clock::Scale() { return scale; }
void Clock::SetScale(float newScale) { scale = newScale < 0 ? 0 : newScale; }

void Clock::Step(double realSeconds) {
    realDelta = realSeconds;
    delta = realSeconds * scale;
    realNow += realDelta;
    now += delta;
    ++frame;
}
