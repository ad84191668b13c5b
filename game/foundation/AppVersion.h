#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string_view>

// A version of the game: two to four numbers with dots between them. 1.9 is before 1.10, and 1.65 before 1.65.0.
struct AppVersion {
    std::array<int, 4> Parts{-1, -1, -1, -1};

    static std::optional<AppVersion> Parse(std::string_view text);
    friend auto operator<=>(const AppVersion&, const AppVersion&) = default;
};
