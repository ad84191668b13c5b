#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};

// Finds a value by any text, without making a string of it first.
template <class Value>
using TextMap = std::unordered_map<std::string, Value, TextHash, std::equal_to<>>;
