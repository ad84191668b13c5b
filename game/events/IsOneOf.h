#pragma once

#include <algorithm>
#include <initializer_list>
#include <string_view>

// For the rules that several kinds of events share.
inline bool IsOneOf(std::string_view id, std::initializer_list<std::string_view> ids) {
    return std::ranges::find(ids, id) != ids.end();
}
