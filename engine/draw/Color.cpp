#include "engine/draw/Color.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "engine/data/Names.h"

namespace {

constexpr std::pair<std::string_view, Color> names[] = {
    {"white", {1, 1, 1}}, {"black", {0, 0, 0}},     {"red", {1, 0, 0}},       {"green", {0, 1, 0}},
    {"blue", {0, 0, 1}},  {"yellow", {1, 0.9f, 0}}, {"orange", {1, 0.5f, 0}}, {"purple", {0.6f, 0.1f, 0.9f}},
};

std::map<std::string, Color, std::less<>>& OwnNames() {
    static std::map<std::string, Color, std::less<>> own;
    return own;
}

}

std::optional<Color> Color::Parse(std::string_view text) {
    if (!text.starts_with('#')) {
        if (const auto own = OwnNames().find(text); own != OwnNames().end()) return own->second;
        const auto found = std::find_if(std::begin(names), std::end(names), [&](const auto& n) { return n.first == text; });
        return found == std::end(names) ? std::nullopt : std::optional(found->second);
    }
    text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 6 && text.size() != 8) return {};
    if (std::any_of(text.begin(), text.end(), [](char c) { return HexDigit(c) < 0; })) return {};
    const auto part = [&](size_t i) {
        if (text.size() == 3) return HexDigit(text[i]) * 17 / 255.0f;
        return (HexDigit(text[2 * i]) * 16 + HexDigit(text[2 * i + 1])) / 255.0f;
    };
    return Color{part(0), part(1), part(2), text.size() == 8 ? part(3) : 1};
}

void Color::SetName(std::string name, const Color& color) { OwnNames()[std::move(name)] = color; }

std::string Color::ToText() const {
    const auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    return fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b), byte(a));
}
