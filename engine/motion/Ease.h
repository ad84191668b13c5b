#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/scene/Setting.h"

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
    static const Ease Flash, InFlash, OutFlash;             // flares up and back, several times, and ends at the end

    Ease() = default;  // OutQuad

    // The same with another strength: how far a back ease overshoots (1.7 is usual), how wide an elastic one swings (1), how
    // often it flashes (1).
    Ease With(float strength, float period = 0) const;

    // A curve of one's own through points (time from 0 to 1, value), smooth or in straight lines.
    static Ease Through(std::vector<Vector2> points, bool smooth = true);

    float operator()(float part) const;

    // "OutBack", "OutBack 2", or the points of a curve: "0:0 0.6:1.2 1:1".
    static std::optional<Ease> Parse(std::string_view text);
    std::string ToText() const;

private:
    enum class Shape : char { Linear, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce, Flash, Curve };
    enum class Side : char { In, Out, InOut };
    constexpr Ease(Shape shape, Side side, float strength = 1, float period = 0)
        : shape_(shape), side_(side), strength_(strength), period_(period) {}
    float In(float part) const;

    Shape shape_ = Shape::Quad;
    Side side_ = Side::Out;
    float strength_ = 1, period_ = 0;
    std::shared_ptr<const std::vector<Vector2>> curve_;
};

template <>
struct ValueTypeOf<Ease> : TextValueType<Ease> {};
