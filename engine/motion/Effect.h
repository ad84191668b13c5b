#pragma once

#include <string>

#include "engine/ui/Graphic.h"

// Sparks, trails and lines: they may be drawn elsewhere than the things they belong to.
//   layer, order  a place of their own in the order of drawing; see Canvas
class Effect : public Graphic {
public:
    Setting<std::string> layer{"layer"};
    Setting<int> order{"order"};

    const std::string* OwnLayer() const override { return layer->empty() ? nullptr : &layer.Get(); }
    int OwnOrder() const override { return order; }
};
