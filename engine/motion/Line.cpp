#include "engine/motion/Line.h"

#include "engine/draw/Sprites.h"
#include "engine/motion/Ribbon.h"

COMPONENT(Line);

void Line::Draw(DrawList& list, float alpha) {
    const ::Color tint = Color().WithAlpha(Color().a * alpha);
    if (Points.size() < 2 || tint.a <= 0 || sprite_->empty()) return;
    std::vector<RibbonPoint> ribbon;
    ribbon.reserve(Points.size());
    for (size_t i = 0; i < Points.size(); ++i)
        ribbon.push_back({Points[i], Lerp(width_->from, width_->to, static_cast<float>(i) / (Points.size() - 1)), tint});
    DrawRibbon(list, Sprites::Find(sprite_), ribbon, every_);
}
