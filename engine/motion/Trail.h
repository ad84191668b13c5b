#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// The light that a flying thing leaves behind, fading and narrowing.
class Trail : public Graphic {
public:
    Setting<std::string> sprite{"sprite"};              // stretched over the whole trail; plain when empty
    Setting<float> life{"life", 0.4f};                  // seconds until a point of it is gone
    Setting<Range> width{"width", {40, 0}};             // at the thing and at the end
    Setting<::Color> colorTo{"colorTo", Color::Clear};  // at the end
    Setting<bool> emits{"emits", true};
    Setting<bool> glows{"glows", false};
    Setting<bool> realTime{"realTime", false};
    Setting<std::string> layer{"layer"};
    Setting<int> order{"order", 0};

    void Clear();

    void Draw(DrawList& list, float alpha) override;
    const std::string* OwnLayer() const override { return layer->empty() ? nullptr : &layer.Get(); }
    int OwnOrder() const override { return order; }
};
