#pragma once

#include <vector>

#include "engine/motion/Effect.h"

// A ribbon through points of the world: ropes, strings, guides.
//   sprite  is bent along it; with `every`, again and again at this length
//   width   at its start and at its end
class Line : public Effect {
public:
    std::vector<Vector2> Points;
    Ref<SceneObject> Start, End;  // if given, its ends hold on to these, however late in a frame they move

    std::vector<Vector2> Shape() const;  // as it is drawn

    Range Width() const { return width_; }
    void SetWidth(Range width) { width_ = width; }
    void SetSprite(std::string path) { sprite_ = std::move(path); }

    void Draw(DrawList& list, float alpha) override;

private:
    Setting<std::string> sprite_{"sprite", "kit/white"};
    Setting<float> every_{"every"};
    Setting<Range> width_{"width", {8, 8}};
};
