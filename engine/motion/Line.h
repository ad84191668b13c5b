#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// A ribbon through points of the world: ropes, strings, guides.
//   sprite  is bent along it; with `every`, again and again at this length
//   width   at its start and at its end
//   layer, order  a place of its own in the order of drawing
class Line : public Graphic {
public:
    std::vector<Vector2> Points;

    Range Width() const { return width_; }
    void SetWidth(Range width) { width_ = width; }
    void SetSprite(std::string path) { sprite_ = std::move(path); }
    const std::string& Layer() const { return layer_; }
    void SetLayer(std::string layer) { layer_ = std::move(layer); }
    int Order() const { return order_; }
    void SetOrder(int order) { order_ = order; }

    void Draw(DrawList& list, float alpha) override;
    const std::string* OwnLayer() const override { return layer_->empty() ? nullptr : &layer_.Get(); }
    int OwnOrder() const override { return order_; }

private:
    Setting<std::string> sprite_{"sprite", "kit/white"}, layer_{"layer"};
    Setting<float> every_{"every"};
    Setting<Range> width_{"width", {8, 8}};
    Setting<int> order_{"order"};
};
