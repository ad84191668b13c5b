#pragma once

#include <deque>

#include "engine/motion/Effect.h"

// The light that a flying thing leaves behind.
//   sprite  stretched along it: its left end is the oldest
//   life    seconds until a part of it is gone
//   width   at the thing, and at the end
//   colorTo at the end; otherwise it fades out
//   emits   no: it leaves nothing new
//   glows, realTime
class Trail : public Effect {
public:
    void Clear() { steps_.clear(); }

    void Draw(DrawList& list, float alpha) override;

private:
    struct Step {
        Vector2 at;
        double time;
    };

    void OnEnable() override { Clear(); }
    void OnLateFrame() override;
    double Now() const;

    Setting<std::string> sprite_{"sprite", "kit/white"};
    Setting<float> life_{"life", 0.4f};
    Setting<Range> width_{"width", {40, 0}};
    Setting<std::optional<::Color>> colorTo_{"colorTo"};
    Setting<bool> emits_{"emits", true}, glows_{"glows"}, realTime_{"realTime"};

    std::deque<Step> steps_;  // the oldest first
};
