/*
 * Reads a version number by number, leaving the parts that aren't given at -1, so "1.9" becomes 1,
 * 9, -1, -1 and "1" alone is refused.
 */
#include "game/foundation/AppVersion.h"

#include <charconv>

std::optional<AppVersion> AppVersion::Parse(std::string_view text) {
    AppVersion version;
    const char *next = text.data(), *const end = next + text.size();
    for (int& part : version.Parts) {
        const auto [after, error] = std::from_chars(next, end, part);
        // from_chars accepts a minus sign, hence the second test. The error comes first because
        // after a trailing dot there is no character to look at.
        if (error != std::errc() || *next == '-') return {};
        if (after == end) return version.Parts[1] < 0 ? std::nullopt : std::optional(version);
        if (*after != '.') return {};
        next = after + 1;
    }
    // Reached when a dot follows the fourth number.
    return {};
}
