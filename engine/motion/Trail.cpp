/*
 * Remembers where its object was and draws a ribbon through those places. OnLateFrame adds a step
 * when the object has moved and drops those older than the life, so the trail of a resting object
 * runs out. Draw works in world places and goes from the oldest step to the newest.
 */
#include "engine/motion/Trail.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/motion/Ribbon.h"
#include "engine/time/Clock.h"

COMPONENT(Trail);

double Trail::Now() const { return realTime_ ? Clock::RealNow() : Clock::Now(); }

void Trail::OnLateFrame() {
    const Vector2 at(Object().WorldPosition());
    if (emits_ && (steps_.empty() || steps_.back().at != at)) steps_.push_back({at, Now()});
    while (!steps_.empty() && steps_.front().time < Now() - life_) steps_.pop_front();
}

void Trail::Draw(DrawList& list, float alpha) {
    const ::Color tint = Color().WithAlpha(Color().a * alpha), end = colorTo_->value_or(tint.WithAlpha(0));
    if (steps_.size() < 2 || tint.a <= 0 || sprite_->empty()) return;
    const float scale = Object().World().Flat().up.Length();
    std::vector<RibbonPoint> ribbon;
    ribbon.reserve(2 * steps_.size());
    const auto add = [&](Vector2 at, double time) {
        // From 0 at the thing to 1 at the end of the life; width and colour both follow it.
        const float age = std::clamp(static_cast<float>(Now() - time) / life_, 0.0f, 1.0f);
        ribbon.push_back({at, Lerp(width_->from, width_->to, age) * scale, Lerp(tint, end, age)});
    };
    const auto step = [&](size_t i) -> const Step& { return steps_[std::min(i, steps_.size() - 1)]; };
    for (size_t i = 0; i < steps_.size(); ++i) {
        add(steps_[i].at, steps_[i].time);
        if (i + 1 == steps_.size()) break;
        // Between two frames a fast thing flew in a curve as well.
        const Vector2 before = steps_[i ? i - 1 : 0].at, after = step(i + 2).at;
        // The middle of a smooth curve through four steps. For even steps at 0, 10, 20 and 30 it
        // is 30 * 0.5625 - 30 * 0.0625 = 15. At either end of the trail the end step stands in for
        // the neighbour it lacks.
        add((steps_[i].at + step(i + 1).at) * 0.5625f - (before + after) * 0.0625f, (steps_[i].time + step(i + 1).time) / 2);
    }
    list.SetGlow(glows_);
    DrawRibbon(list, Sprites::Find(sprite_), ribbon);
    list.SetGlow(false);
}
