/*
 * Draws a ribbon through points of the world, whose ends follow the objects they are tied to.
 */
#include "engine/motion/Line.h"

#include "engine/draw/Sprites.h"
#include "engine/motion/Ribbon.h"
#include "engine/scene/SceneObject.h"

COMPONENT(Line);

std::vector<Vector2> Line::Shape() const {
    std::vector<Vector2> shape = Points;
    if (shape.empty()) return shape;
    // Asked anew at each call, so the stored points stay as they were set.
    if (Start) shape.front() = Vector2(Start->WorldPosition());
    if (End) shape.back() = Vector2(End->WorldPosition());
    return shape;
}

void Line::Draw(DrawList& list, float alpha) {
    const ::Color tint = Color().WithAlpha(Color().a * alpha);
    // With a single point the division by size - 1 below would be by 0.
    if (Points.size() < 2 || tint.a <= 0 || sprite_->empty()) return;
    const std::vector<Vector2> shape = Shape();
    std::vector<RibbonPoint> ribbon;
    ribbon.reserve(shape.size());
    for (size_t i = 0; i < shape.size(); ++i)
        ribbon.push_back({shape[i], Lerp(width_->from, width_->to, static_cast<float>(i) / (shape.size() - 1)), tint});
    DrawRibbon(list, Sprites::Find(sprite_), ribbon, every_);
}
