#include "engine/motion/Curve.h"

#include <algorithm>
#include <charconv>

#include "engine/draw/Color.h"

Curve::Value Curve::At(float time) const {
    if (times.empty()) return {};
    const size_t next = std::upper_bound(times.begin(), times.end(), time) - times.begin();
    if (next == 0) return values.front();
    if (next == times.size()) return values.back();
    const size_t from = next - 1;
    if (steps) return values[from];

    const float length = times[next] - times[from], part = (time - times[from]) / length;
    Value at;
    for (size_t i = 0; i < at.size(); ++i) {
        const float a = values[from][i], b = values[next][i];
        if (!smooth || a == b) {
            at[i] = a + (b - a) * part;
            continue;
        }
        // It rests at its ends and turning points and passes all others without a halt, never beyond a value.
        auto slope = [&](size_t left) { return (values[left + 1][i] - values[left][i]) / (times[left + 1] - times[left]); };
        auto tangent = [&](size_t point) {
            if (point == 0 || point + 1 == times.size()) return 0.0f;
            const float before = slope(point - 1), after = slope(point);
            return before * after <= 0 ? 0.0f : 2 * before * after / (before + after);
        };
        const float leave = tangent(from) * length, arrive = tangent(next) * length, p2 = part * part, p3 = p2 * part;
        at[i] = a * (2 * p3 - 3 * p2 + 1) + leave * (p3 - 2 * p2 + part) + b * (3 * p2 - 2 * p3) + arrive * (p3 - p2);
    }
    return at;
}

std::optional<Curve> Curve::Parse(std::string_view text) {
    Curve curve;
    size_t count = 0;  // numbers of the value that is being read
    auto fill = [&] {
        if (count == 0) return curve.times.empty();
        for (; count < 4; ++count) curve.values.back()[count] = curve.values.back()[count - 1];
        return true;
    };
    auto number = [](std::string_view from, float& to) {
        auto [end, error] = std::from_chars(from.data(), from.data() + from.size(), to);
        return error == std::errc() && end == from.data() + from.size();
    };
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        if (text.empty()) break;
        std::string_view word = text.substr(0, text.find(' '));
        text.remove_prefix(word.size());
        if (word == "step" || word == "line") {
            curve.steps = word == "step";
            curve.smooth = false;
            continue;
        }
        const size_t colon = word.find(':');
        if (colon != std::string_view::npos || curve.times.empty()) {
            float time = 0;
            if (!fill() || (colon != std::string_view::npos && !number(word.substr(0, colon), time))) return std::nullopt;
            if (!curve.times.empty() && time < curve.times.back()) return std::nullopt;
            curve.times.push_back(time);
            curve.values.push_back({});
            count = 0;
            word.remove_prefix(colon == std::string_view::npos ? 0 : colon + 1);
        }
        if (count == 4) return std::nullopt;
        float value = 0;
        if (number(word, value)) {
            curve.values.back()[count++] = value;
        } else if (word == "yes" || word == "no") {
            curve.values.back()[count++] = word == "yes";
        } else if (auto color = Color::Parse(word); color && count == 0) {
            curve.values.back() = {color->r, color->g, color->b, color->a};
            count = 4;
        } else {
            return std::nullopt;
        }
    }
    if (!fill() || curve.times.empty()) return std::nullopt;
    return curve;
}
