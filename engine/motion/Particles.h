#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/ui/Graphic.h"

// Sparks, dust, confetti: many small pictures that are thrown out, fly and fade. Pictures, colours and sizes are drawn anew for
// each; two numbers stand for a range.
class Particles : public Graphic {
public:
    Setting<std::string> sprite{"sprite"};  // several, divided by blanks: one of them each, or one after the other
    Setting<bool> film{"film", false};      // each runs through all sprites in its life

    // How many, and when.
    Setting<Range> burst{"burst"};  // at once
    Setting<float> burstAt{"burstAt", 0};
    Setting<int> bursts{"bursts", 1};  // 0 goes on for ever
    Setting<float> burstEvery{"burstEvery", 1};
    Setting<Range> rate{"rate"};  // a second
    Setting<int> most{"most", 1000};
    Setting<float> duration{"duration", 1};
    Setting<bool> loop{"loop", false};
    Setting<bool> prewarm{"prewarm", false};  // a loop starts as if it had run for long
    Setting<bool> emits{"emits", true};
    Setting<bool> plays{"plays", true};  // by itself when it is switched on
    Setting<float> wait{"wait", 0};

    // Where from: "point", "circle", "box", "edge" (a line across), "cone" (upwards, within `spread`).
    Setting<std::string> shape{"shape", "point"};
    Setting<float> radius{"radius", 0};
    Setting<Vector2> area{"area"};
    Setting<float> direction{"direction", 90};  // degrees; from a circle they fly outwards
    Setting<float> spread{"spread", 360};

    // How they live.
    Setting<Range> life{"life", {1, 1}};
    Setting<Range> speed{"speed", {200, 200}};
    Setting<Range> gravity{"gravity"};  // downwards, units a second each second
    Setting<float> drag{"drag", 0};     // the share of speed that is lost in a second
    Setting<Range> turn{"turn"};        // at the start
    Setting<Range> spin{"spin"};        // degrees a second
    Setting<Range> size{"size"};        // width; without one the picture's own
    Setting<std::string> grow{"grow"};  // size over life: "0:0 0.2:1 1:0"
    Setting<::Color> colorTo{"colorTo"};
    Setting<bool> mixes{"mixes", false};    // a colour between `color` and `colorTo` each
    Setting<std::string> colors{"colors"};  // over life: "0:#fff 0.7:#fc4 1:#fc40"
    Setting<bool> glows{"glows", false};
    Setting<bool> follows{"follows", false};  // those that fly move with the object

    Setting<float> pace{"pace", 1};
    Setting<bool> realTime{"realTime", false};
    Setting<std::string> atEnd{"atEnd"};  // "off" or "destroy": what happens to the object when all is over
    Setting<std::string> layer{"layer"};
    Setting<int> order{"order", 0};

    Event<> Ended;

    // With those below: an effect may be made of several.
    void Play();
    void Stop();   // no new ones
    void Clear();  // none at all
    void StopAndClear() { Stop(), Clear(); }
    bool IsPlaying() const;
    bool IsAlive(bool withBelow = true) const;  // plays, or some are still in the air
    int Count() const;

    void Draw(DrawList& list, float alpha) override;
    const std::string* OwnLayer() const override { return layer->empty() ? nullptr : &layer.Get(); }
    int OwnOrder() const override { return order; }
};
