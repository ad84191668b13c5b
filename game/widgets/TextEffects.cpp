/*
 * Three effects on a Text: a bend worked out anew each frame, a sheen driven by a task, and a fade
 * run by a sequence. The sheen and the fade start when their object is switched on, the sheen only
 * if playOnEnable is set.
 */
#include "game/widgets/TextEffects.h"

#include "engine/motion/Sequence.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"

COMPONENT(TextCurved);
COMPONENT(TextSheenEffect, Play, Stop);
COMPONENT(TextFadeInOut);

void TextCurved::OnLateFrame() {
    std::vector<TextLayout::Letter>& letters = Get<Text>()->Letters();
    const Vector2 centre{curveRadius, 0};
    for (size_t i = 0; i < letters.size(); i++) {
        const Vector2 corner{letters[i].box.x, letters[i].box.y};
        // The shift is set from the letter's box, not added to the last one, so it doesn't build
        // up. With an angle of 90 and 9 letters, each turns 10 degrees further, from 0 to 80.
        letters[i].moved = centre + Matrix::Turn(curveAngle / float(letters.size()) * float(i)) * (corner - centre) - corner;
    }
}

void TextSheenEffect::OnEnable() {
    if (playOnEnable) Play();
}

void TextSheenEffect::Play() try {
    if (!Get<Text>()) return;
    sweepRoutine_.Stop();
    sweepRoutine_ = Run(Sweep());
} catch (...) {
    AnalyticsSDK::LogException("TextSheenEffect", "Play");
    Stop();
}

void TextSheenEffect::Stop() try {
    sweepRoutine_.Stop();
    // Stopping the task alone would leave the band where it was; this puts it far outside the
    // default run of -0.3 to 1.3.
    ShineAt(ParkedLocation);
} catch (...) {
    AnalyticsSDK::LogException("TextSheenEffect", "Stop");
}

void TextSheenEffect::ShineAt(float location) {
    if (const Ref<Text> label = Get<Text>())
        label->SetShine({location, width, angle, sheenColor->WithAlpha(sheenColor->a * intensity)});
}

Task<> TextSheenEffect::Sweep() {
    do {
        // The lower bound makes each round wait for at least one frame. With a duration of zero
        // and no delay, the loop would otherwise never give way.
        const float seconds = std::max(sweepDuration.Get(), 0.0001f);
        for (float time = 0; time < seconds;) {
            time += Clock::RealDelta();
            ShineAt(Lerp(startLocation, endLocation, std::min(time / seconds, 1.0f)));
            co_await NextFrame();
        }
        ShineAt(ParkedLocation);
        if (loop && delayBetweenSweeps > 0) co_await RealSeconds(delayBetweenSweeps);
    } while (loop);
}

void TextFadeInOut::OnEnable() {
    const Ref<Text> label = Get<Text>();
    if (!label) return;
    // Ends a fade still running from an earlier switching on, so that two don't pull at the same
    // alpha.
    Stop(label);
    label->SetAlpha(0);
    Sequence()
        .Append(FadeTo(label, 1, fadeInDuration, Ease::Linear))
        .Gap(displayDuration)
        .Append(FadeTo(label, 0, fadeOutDuration, Ease::Linear));
}
