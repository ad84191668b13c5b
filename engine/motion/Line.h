#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// A ribbon through points of the world: ropes, strings, guides.
class Line : public Graphic {
public:
    Setting<std::string> sprite{"sprite"};              // repeated along the line; plain when empty
    Setting<Range> width{"width", {8, 8}};              // at the start and at the end
    Setting<::Color> colorTo{"colorTo", Color::Clear};  // at the end; the same all along when clear
    Setting<std::string> layer{"layer"};
    Setting<int> order{"order", 0};

    std::vector<Vector2> Points;  // in the world

    void Draw(DrawList& list, float alpha) override;
    const std::string* OwnLayer() const override { return layer->empty() ? nullptr : &layer.Get(); }
    int OwnOrder() const override { return order; }
};
