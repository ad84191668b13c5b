#pragma once

#include <string>

#include "engine/scene/Component.h"

// Lifts its object, with all that is below, out of the order of the tree: above everything on lower layers, and on its own
// layer above everything of a lower order. Taps find things in the same order. It can be added and taken off at any time and
// counts at once; an object without one lies with its parent. Masks above it don't cut it.
//   layer  one of those in content/styles.json, which stand there from the back to the front
//   order  within the layer; of two alike the later in the tree is in front
//   lifts  no: it changes nothing for now
class Canvas : public Component {
public:
    const std::string& Layer() const { return layer_; }
    void SetLayer(std::string layer) { layer_ = std::move(layer); }
    int Order() const { return order_; }
    void SetOrder(int order) { order_ = order; }
    bool Lifts() const { return lifts_; }
    void SetLifts(bool lifts) { lifts_ = lifts; }

private:
    Setting<std::string> layer_{"layer", "Default"};
    Setting<int> order_{"order"};
    Setting<bool> lifts_{"lifts", true};
};

// Shows only what of the things below lies inside its object.
//   radius  rounds the corners; half the size makes a circle
class Mask : public Component {
public:
    float Radius() const { return radius_; }
    void SetRadius(float radius) { radius_ = radius; }

private:
    Setting<float> radius_{"radius"};
};
