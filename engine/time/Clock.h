#pragma once

// The engine's clock: every frame moves it once, and everything that takes time goes by it. It can run slower, faster or
// stand still; the real time goes on.
namespace Clock {

double Now();      // seconds of game time since the start
double RealNow();  // seconds since the start, whatever the scale
float Delta();     // how long this frame is, in game time
float RealDelta();
long Frame();  // frames since the start

float Scale();
void SetScale(float scale);

// Moves the clock by one frame. Belongs to the frame loop.
void Step(double realSeconds);

// How long one fixed step takes, in game time.
inline constexpr double FixedStep = 0.02;

}
