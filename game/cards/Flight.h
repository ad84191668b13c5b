#pragma once

#include <algorithm>

#include "engine/draw/Geometry.h"
#include "engine/motion/Ease.h"
#include "engine/time/Clock.h"

// How far a flying card has come, from 0 to 1: `for (Flight way{2}; way.Advance();) { ... co_await EndOfFrame(); }`
struct Flight {
    float rate;     // of the way in a second
    float lag = 0;  // seconds by which the card trails behind, so that it gathers speed more softly
    float part = 0;

    // False when it is there.
    bool Advance() {
        const float step = Clock::Delta() * rate;
        if (part + step >= 1) return false;
        part += lag > 0 ? step * Ease::OutCirc(std::min(Clock::Delta() / lag, 1.0f)) : step;
        return true;
    }

    static Vector2 OnCurve(Vector2 from, Vector2 control, Vector2 to, float part) {
        return Lerp(Lerp(from, control, part), Lerp(control, to, part), part);
    }

    // From one place to the other along the great circle, as seen from the middle of the parent.
    static Vector2 OnGreatCircle(Vector2 from, Vector2 to, float part) {
        const float a = from.Length(), b = to.Length();
        if (a < 0.01f || b < 0.01f) return Lerp(from, to, part);
        const float start = std::atan2(from.y, from.x);
        const float turn = std::remainder(std::atan2(to.y, to.x) - start, 6.2831853f);
        const float angle = start + turn * part;
        return Vector2(std::cos(angle), std::sin(angle)) * Lerp(a, b, part);
    }
};
