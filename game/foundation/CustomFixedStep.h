#pragma once

#include <functional>

// Turns frames of any length into calls at an even pace.
class CustomFixedStep {
public:
    using OnFixedStepCallback = std::function<void(float aDeltaTime)>;

    // `aMaxAllowedTimeStep` is how many seconds of real time one update may spend on catching up. Without it, three calls.
    CustomFixedStep(float aTimeStep, OnFixedStepCallback aCallback, float aMaxAllowedTimeStep = 0);
    explicit CustomFixedStep(OnFixedStepCallback aCallback) : CustomFixedStep(0.01f, std::move(aCallback)) {}

    void Update(float aDeltaTime);
    void Update();  // by a frame's real time

    float deltaTime() const { return fixedTimeStep_; }
    void SetDeltaTime(float seconds);
    float updateRate() const { return 1 / fixedTimeStep_; }
    void SetUpdateRate(float callsPerSecond) { SetDeltaTime(1 / callsPerSecond); }
    float MaxAllowedTimeStep;

private:
    float fixedTimeStep_ = 0;
    float timer_ = 0;  // until the next call
    OnFixedStepCallback callback_;
};
