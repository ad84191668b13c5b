/*
 * Counts a timer down by each frame's length and calls back once per step until it is no longer
 * negative. With a step of 0.01, a frame of 0.015 gives two calls and leaves 0.005 until the next.
 */
#include "game/foundation/CustomFixedStep.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "engine/time/Clock.h"

static constexpr int MostCallsInOneUpdate = 3;

CustomFixedStep::CustomFixedStep(float aTimeStep, OnFixedStepCallback aCallback, float aMaxAllowedTimeStep)
    : MaxAllowedTimeStep(aMaxAllowedTimeStep), callback_(std::move(aCallback)) {
    if (!callback_) throw std::invalid_argument("CustomFixedStep needs a valid callback");
    if (aTimeStep <= 0) throw std::invalid_argument("TimeStep needs to be greater than 0");
    SetDeltaTime(aTimeStep);
}

// The lower bound keeps the step positive, without which the timer would never climb back and
// updateRate would divide by zero.
void CustomFixedStep::SetDeltaTime(float seconds) { fixedTimeStep_ = std::max(seconds, 0.000001f); }

void CustomFixedStep::Update() { Update(Clock::RealDelta()); }

void CustomFixedStep::Update(float aDeltaTime) {
    using Time = std::chrono::steady_clock;
    timer_ -= aDeltaTime;
    const Time::time_point deadline =
        Time::now() + std::chrono::duration_cast<Time::duration>(std::chrono::duration<float>(MaxAllowedTimeStep));
    for (int calls = 0; timer_ < 0;) {
        // The time still owed stays in the timer for the next update.
        if (MaxAllowedTimeStep > 0 && Time::now() >= deadline) return;
        callback_(fixedTimeStep_);
        timer_ += fixedTimeStep_;
        // Without a time limit, what is owed after the third call is dropped.
        if (MaxAllowedTimeStep <= 0 && ++calls == MostCallsInOneUpdate) timer_ = 0;
    }
}
