#pragma once

#include <optional>
#include <string>
#include <string_view>

// A colour with its opacity, each part from 0 to 1. Multiplying tints.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    // "#rgb", "#rrggbb", "#rrggbbaa" or one of the plain names that texts use ("red", "yellow"); nothing for anything else.
    static std::optional<Color> Parse(std::string_view text);
    static void SetName(std::string name, const Color& color);  // a name of the game's own, which comes before the plain ones
    std::string ToText() const;                                 // "#rrggbbaa"

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Color&) const = default;

    static const Color White, Black, Clear;
};

inline constexpr Color Color::White{1, 1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0, 1};
inline constexpr Color Color::Clear{1, 1, 1, 0};

constexpr Color Lerp(const Color& from, const Color& to, float part) {
    return {from.r + (to.r - from.r) * part, from.g + (to.g - from.g) * part, from.b + (to.b - from.b) * part,
            from.a + (to.a - from.a) * part};
}
