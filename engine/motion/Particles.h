#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Effect.h"

class Sprite;

// Where they start: from its point, from all over a circle (they fly outwards), from a box, or from a line across.
ENUM(ParticleShape, Point, Circle, Box, Edge)
ENUM(ParticleEnd, Nothing, Off, Destroy)

// Sparks, dust, confetti: many small pictures that are thrown out, fly and fade. Two numbers stand for a range, of which each
// draws its own. `<Particles sprite="kit/star" burst="24" life="0.4 0.8"/>` bursts once and is over.
class Particles : public Effect {
public:
    Setting<std::string> sprite{"sprite", "kit/spark"};  // several with blanks between: each gets one of them
    Setting<bool> film{"film"};                          // each runs through all of them in its life

    // How many, and when.
    Setting<Range> burst{"burst"};  // at once
    Setting<float> burstAt{"burstAt"}, burstEvery{"burstEvery", 1};
    Setting<int> bursts{"bursts", 1};  // 0 goes on for ever
    Setting<Range> rate{"rate"};       // a second
    Setting<int> most{"most", 1000};
    Setting<float> duration{"duration", 1}, wait{"wait"};
    Setting<bool> loop{"loop"}, prewarm{"prewarm"};            // a prewarmed loop begins as if it had run for long
    Setting<bool> emits{"emits", true}, plays{"plays", true};  // plays: by itself when it is switched on

    // Where from, and where to.
    Setting<ParticleShape> shape{"shape"};
    Setting<float> radius{"radius", 50};
    Setting<Vector2> area{"area", {100, 100}};  // a line is as long as its width
    Setting<float> direction{"direction", 90}, spread{"spread", 360};
    Setting<Range> speed{"speed", {100, 400}}, gravity{"gravity"};
    Setting<float> drag{"drag"};       // how much of its speed is lost in a second, from 0 to 1
    Setting<bool> follows{"follows"};  // those that fly move on with the object

    // How they look.
    Setting<Range> life{"life", {1, 1}};
    Setting<Range> size{"size"};                       // the width; otherwise the picture's own
    Setting<Range> turn{"turn"}, spin{"spin"};         // degrees, and degrees a second
    Setting<Curve> grow{"grow"};                       // over life: "0:0 0.2:1 1:0"
    Setting<std::optional<::Color>> color2{"color2"};  // each has a colour between `color` and this one
    Setting<Curve> colors{"colors"};                   // over life: "0:#fff 0.7:#fc4 1:#ffcc4400"; otherwise they fade at the end
    Setting<bool> glows{"glows"};

    Setting<float> pace{"pace", 1};
    Setting<bool> realTime{"realTime"};
    Setting<ParticleEnd> atEnd{"atEnd"};  // what becomes of the object when all is over

    // An effect may be made of several: these are for all that stand here and below.
    void Play();          // from the start
    void Stop();          // nothing new; what flies ends its life
    void StopAndClear();  // all is gone
    bool IsAlive() const;

    bool IsPlaying() const { return isPlaying_; }
    int Count() const { return static_cast<int>(all_.size()); }

    void Draw(DrawList& list, float alpha) override;

private:
    struct Particle {
        Vector2 at, speed;
        float age, life, size, turn, spin, gravity;
        float mix;  // of the two colours
        int picture;
    };

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    void Begin();
    void Pass(float seconds);
    void Emit(float count);
    void EmitOne(const Matrix& place);
    const std::vector<Sprite*>& Pictures();

    std::vector<Particle> all_;  // the oldest first
    std::vector<Sprite*> pictures_;
    std::string picturesOf_;
    double last_ = 0;
    float time_ = 0, waiting_ = 0;
    int burstsDone_ = 0;
    bool isPlaying_ = false;
};
