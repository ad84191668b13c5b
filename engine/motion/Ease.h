#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/scene/Setting.h"

struct Curve;

// How a movement gathers and loses speed on its way from 0 to 1. `Out` slows down towards the end, `In` starts slowly.
class Ease {
public:
    static const Ease Linear;
    static const Ease InSine, OutSine, InOutSine;
    static const Ease InQuad, OutQuad, InOutQuad;
    static const Ease InCubic, OutCubic, InOutCubic;
    static const Ease InQuart, OutQuart, InOutQuart;
    static const Ease InQuint, OutQuint, InOutQuint;
    static const Ease InExpo, OutExpo, InOutExpo;
    static const Ease InCirc, OutCirc, InOutCirc;
    static const Ease InBack, OutBack, InOutBack;           // takes a run-up, or goes beyond the end and comes back
    static const Ease InElastic, OutElastic, InOutElastic;  // swings like a spring
    static const Ease InBounce, OutBounce, InOutBounce;     // falls and bounces
    static const Ease Flash;                                // straight there; with a strength of 3: there, back and there again

    Ease() = default;  // OutQuad

    // The same with another strength: how far a back ease overshoots (1.7 is usual), how wide an elastic one swings (1 or more)
    // and how long a swing takes (0.3 of the way), how many ways a flash goes (1).
    Ease With(float strength, float period = 0) const;

    // A curve of one's own through points (time from 0 to 1, value): smooth, or in straight lines.
    static Ease Through(const std::vector<Vector2>& points, bool smooth = true);

    float operator()(float part) const;

    // As templates write it: "OutBack", "OutBack 2", or the points of a curve, "0:0 0.6:1.2 1:1".
    static std::optional<Ease> Parse(std::string_view text);
    std::string ToText() const;

private:
    enum Shape : char { LinearShape, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce, FlashShape, Points };
    enum Side : char { In, Out, InOut };
    constexpr Ease(Shape shape, Side side) : shape_(shape), side_(side) {}
    float Start(float part, float strength, float period) const;

    Shape shape_ = Quad;
    Side side_ = Out;
    float strength_ = 0, period_ = 0;  // 0 is the usual
    std::shared_ptr<const Curve> curve_;
};

template <>
struct ValueTypeOf<Ease> : TextValueType<Ease> {};
