#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Setting.h"

// Values at times, with smooth changes between them. Up to four numbers each: a size, a place, a colour.
struct Curve {
    using Value = std::array<float, 4>;

    std::vector<float> times;
    std::vector<Value> values;
    int numbers = 1;     // that each value has
    bool smooth = true;  // otherwise it runs in straight lines
    bool steps = false;  // a value holds until the next

    bool IsEmpty() const { return times.empty(); }
    Value At(float time) const;

    // "0:1 0.6:1.05 1.2:1", "0:10 20 0.5:30 40", "0:#fff 1:#ffcc4400"; a single value without a time holds for ever. `step` or
    // `line` after the last says how it gets from one to the next. Numbers that aren't written repeat the last one of their
    // value.
    static std::optional<Curve> Parse(std::string_view text);
};

// Names at times, each until the next: "0:dog/calm 0.4:dog/bark".
struct NameCurve {
    std::vector<float> times;
    std::vector<std::string> names;

    bool IsEmpty() const { return times.empty(); }
    const std::string& At(float time) const;
    static std::optional<NameCurve> Parse(std::string_view text);
};

template <>
struct ValueTypeOf<Curve> : TextValueType<Curve> {};
template <>
struct ValueTypeOf<NameCurve> : TextValueType<NameCurve> {};
