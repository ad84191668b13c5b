/*
 * Turns colours, vectors and ranges into JSON strings and back. Writing joins the numbers with
 * spaces into one string; reading parses them into a local array and sets the target only when
 * their count fits. A read that returns false leaves the target as it was.
 */
#include "engine/scene/Setting.h"

#include <charconv>

#include "engine/data/Json.h"

// Empty text gives 0. On -1 the numbers before the bad spot are already stored in `to`, so its
// content must not be used.
int ReadNumbers(std::string_view text, std::span<float> to) {
    int count = 0;
    while (true) {
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        if (text.empty()) return count;
        // Tested only when more text follows, so spaces after the last number do no harm, but a
        // third number for two places gives -1.
        if (count == static_cast<int>(to.size())) return -1;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to[count]);
        // A number must end at a space or at the end of the text: "12px" gives -1.
        if (error != std::errc() || (end != text.data() + text.size() && *end != ' ')) return -1;
        text.remove_prefix(end - text.data());
        ++count;
    }
}

namespace {

void WriteNumbers(std::initializer_list<float> numbers, JsonWriter& to) {
    std::string text;
    for (float number : numbers) text += (text.empty() ? "" : " ") + Json(number).Text();
    to.Text += Json(text).Text();
}

}

template <>
bool TextValueType<Color>::Write(const void* value, JsonWriter& to) {
    to.Text += Json(static_cast<const Color*>(value)->ToText()).Text();
    return true;
}
template <>
bool TextValueType<Color>::Read(void* value, const Json& from, JsonReader&) {
    std::optional<Color> color = Color::Parse(from.TextView());
    if (color) *static_cast<Color*>(value) = *color;
    return color.has_value();
}

template <>
bool TextValueType<Vector2>::Write(const void* value, JsonWriter& to) {
    const auto& v = *static_cast<const Vector2*>(value);
    WriteNumbers({v.x, v.y}, to);
    return true;
}
template <>
bool TextValueType<Vector2>::Read(void* value, const Json& from, JsonReader&) {
    float n[2];
    const int count = ReadNumbers(from.AsText(), n);
    // "5" has count 1, so n[count - 1] is n[0] and the result is 5 5.
    if (count == 1 || count == 2) *static_cast<Vector2*>(value) = {n[0], n[count - 1]};
    return count == 1 || count == 2;
}

template <>
bool TextValueType<Vector3>::Write(const void* value, JsonWriter& to) {
    const auto& v = *static_cast<const Vector3*>(value);
    WriteNumbers({v.x, v.y, v.z}, to);
    return true;
}
template <>
bool TextValueType<Vector3>::Read(void* value, const Json& from, JsonReader&) {
    // Zeroed because two numbers are enough: "1 2" gives 1 2 0, while "2" alone fills all three.
    float n[3] = {};
    const int count = ReadNumbers(from.AsText(), n);
    if (count == 1) *static_cast<Vector3*>(value) = {n[0], n[0], n[0]};
    if (count >= 2) *static_cast<Vector3*>(value) = {n[0], n[1], n[2]};
    return count >= 1;
}

template <>
bool TextValueType<Range>::Write(const void* value, JsonWriter& to) {
    const auto& v = *static_cast<const Range*>(value);
    WriteNumbers({v.from, v.to}, to);
    return true;
}
template <>
bool TextValueType<Range>::Read(void* value, const Json& from, JsonReader&) {
    float n[2];
    const int count = ReadNumbers(from.AsText(), n);
    if (count >= 1) *static_cast<Range*>(value) = {n[0], n[count - 1]};
    return count >= 1;
}
