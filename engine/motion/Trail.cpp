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
    ribbon.reserve(steps_.size());
    for (const Step& step : steps_) {
        const float age = std::clamp(static_cast<float>(Now() - step.time) / life_, 0.0f, 1.0f);
        ribbon.push_back({step.at, Lerp(width_->from, width_->to, age) * scale, Lerp(tint, end, age)});
    }
    list.SetGlow(glows_);
    DrawRibbon(list, Sprites::Find(sprite_), ribbon);
    list.SetGlow(false);
}
