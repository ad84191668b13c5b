/*
 * Turns texts such as "0:1 0.6:1.05" into times with values or names, and tells what holds at a
 * given moment. Both Parse methods split the text with NextWord and let TakeTime fill the times,
 * which therefore rise strictly; the At methods search by that order. Times run in parallel with
 * values or names, so whoever adds to one has to add to the other. Reading from a template
 * replaces the old curve only once the whole new text has parsed.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <charconv>

#include "engine/data/Json.h"
#include "engine/draw/Color.h"

namespace {

// At the end of the text find_first_not_of gives npos, which min turns into the size, so the word
// comes out empty and ends the loops in both Parse methods.
std::string_view NextWord(std::string_view& text) {
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    const std::string_view word = text.substr(0, text.find(' '));
    text.remove_prefix(word.size());
    return word;
}

// The number has to fill the whole text: "1.5x" fails although from_chars can read its start, and
// so does an empty text.
bool ReadNumber(std::string_view text, float& to) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to);
    return error == std::errc() && end == text.data() + text.size();
}

// Takes "0.5:" off the word; the first value may stand without a time.
bool TakeTime(std::string_view& word, std::vector<float>& times) {
    // Without a colon the time stays 0, which the check below accepts for a first word and refuses
    // after a time of 0 or more.
    float time = 0;
    if (const size_t colon = word.find(':'); colon != word.npos) {
        if (!ReadNumber(word.substr(0, colon), time)) return false;
        word.remove_prefix(colon + 1);
    }
    // Equal times are refused too, as Curve::At divides by the distance between neighbours.
    if (!times.empty() && time <= times.back()) return false;
    times.push_back(time);
    return true;
}

}

Curve::Value Curve::At(float time) const {
    if (times.empty()) return {};
    // The first time after the given one: with times 0, 0.5 and 1, both 0.5 and 0.7 give 2, so the
    // value at 0.5 is the one to start from.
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
        // The harmonic mean of the slopes on both sides: 1 and 3 give 2 * 3 / 4 = 1.5. It is at
        // most twice the gentler one, which keeps the curve from overshooting.
        auto tangent = [&](size_t point) {
            if (point == 0 || point + 1 == times.size()) return 0.0f;
            const float before = slope(point - 1), after = slope(point);
            return before * after <= 0 ? 0.0f : 2 * before * after / (before + after);
        };
        // The formula runs over part, from 0 to 1, so slopes per unit of time are multiplied by
        // the length.
        const float leave = tangent(from) * length, arrive = tangent(next) * length, p2 = part * part, p3 = p2 * part;
        at[i] = a * (2 * p3 - 3 * p2 + 1) + leave * (p3 - 2 * p2 + part) + b * (3 * p2 - 2 * p3) + arrive * (p3 - p2);
    }
    return at;
}

std::optional<Curve> Curve::Parse(std::string_view text) {
    Curve curve;
    size_t count = 4;  // numbers of the value that is being read
    // Closes the value being read: "0:10 20" becomes 10 20 20 20. A count of 4 at the outset lets
    // the first call pass without touching the still empty values; 0 means a time without a number
    // and fails.
    auto fill = [&] {
        if (count == 0) return false;
        if (curve.times.size() == 1) curve.numbers = static_cast<int>(count);
        for (; count < 4; ++count) curve.values.back()[count] = curve.values.back()[count - 1];
        return true;
    };
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text)) {
        if (word == "step" || word == "line") {
            curve.steps = word == "step";
            curve.smooth = false;
            continue;
        }
        if (curve.times.empty() || word.find(':') != word.npos) {
            // fill goes first: it knows the first value by there being just one time so far, and
            // TakeTime adds the next.
            if (!fill() || !TakeTime(word, curve.times)) return std::nullopt;
            curve.values.push_back({});
            count = 0;
        }
        // There is no room for a fifth number, nor for a number after a colour.
        if (count == 4) return std::nullopt;
        Value& value = curve.values.back();
        if (ReadNumber(word, value[count])) {
            ++count;
        } else if (word == "yes" || word == "no") {
            value[count++] = word == "yes";
            curve.steps = true;  // nothing lies between the two
        } else if (const std::optional<Color> color = Color::Parse(word); color && count == 0) {
            value = {color->r, color->g, color->b, color->a};
            count = 4;
        } else {
            return std::nullopt;
        }
    }
    // No further time follows to close the last value, so it is closed here.
    if (curve.times.empty() || !fill()) return std::nullopt;
    return curve;
}

const std::string& NameCurve::At(float time) const {
    const size_t next = std::upper_bound(times.begin(), times.end(), time) - times.begin();
    // Before the first time the first name holds already. The curve must not be empty, or there is
    // no name to refer to.
    return names[next ? next - 1 : 0];
}

std::optional<NameCurve> NameCurve::Parse(std::string_view text) {
    NameCurve curve;
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text)) {
        if (!TakeTime(word, curve.times)) return std::nullopt;
        curve.names.emplace_back(word);
    }
    if (curve.times.empty()) return std::nullopt;
    return curve;
}

// ---- In templates ----

namespace {

template <class T>
bool ReadCurve(void* value, const Json& from) {
    std::optional<T> curve = T::Parse(from.AsText());
    if (curve) *static_cast<T*>(value) = std::move(*curve);
    return curve.has_value();
}

// A time of 0 goes without the space in front; where a text begins with a space, NextWord skips
// it.
std::string TimeText(float time) { return (time ? " " : "") + Json(time).Text() + ":"; }

}

template <>
bool TextValueType<Curve>::Read(void* value, const Json& from, JsonReader&) {
    return ReadCurve<Curve>(value, from);
}
template <>
bool TextValueType<Curve>::Write(const void* value, JsonWriter& to) {
    const Curve& curve = *static_cast<const Curve*>(value);
    std::string text;
    for (size_t i = 0; i < curve.times.size(); ++i) {
        text += TimeText(curve.times[i]);
        for (int number = 0; number < curve.numbers; ++number)
            text += (number ? " " : "") + Json(curve.values[i][static_cast<size_t>(number)]).Text();
    }
    // steps is asked first, as in At, because "yes" and "no" turn it on and leave smooth as it
    // was.
    to.Text += Json(text + (curve.steps ? " step" : curve.smooth ? "" : " line")).Text();
    return true;
}
template <>
bool TextValueType<NameCurve>::Read(void* value, const Json& from, JsonReader&) {
    return ReadCurve<NameCurve>(value, from);
}
template <>
bool TextValueType<NameCurve>::Write(const void* value, JsonWriter& to) {
    const NameCurve& curve = *static_cast<const NameCurve*>(value);
    std::string text;
    for (size_t i = 0; i < curve.times.size(); ++i) text += TimeText(curve.times[i]) + curve.names[i];
    to.Text += Json(text).Text();
    return true;
}
