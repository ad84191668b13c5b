/*
 * Decides whether a graphic takes taps and where its band of light is now.
 */
#include "engine/ui/Graphic.h"

#include "engine/time/Clock.h"
#include "engine/ui/Sight.h"

COMPONENT(FadeGroup);

bool Graphic::TakesTaps() const { return taps_.Get() ? *taps_.Get() : AnswersTaps(Object()); }

Graphic::Shine Graphic::CurrentShine() const {
    if (shine_ <= 0) return band_;
    constexpr float sweep = 0.8f;
    // With shine_ at 3 a round lasts 3.8 seconds: time is negative for 3, then the band crosses.
    const float time = float(std::fmod(Clock::RealNow(), double(shine_ + sweep))) - shine_;
    Shine band = band_;
    if (time > 0) band.location = Lerp(-0.3f, 1.3f, time / sweep);
    return band;
}
