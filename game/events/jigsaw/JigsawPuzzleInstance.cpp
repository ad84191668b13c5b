#include "game/events/jigsaw/JigsawPuzzleInstance.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/data/Names.h"

DateTime JigsawPuzzleInstance::Start() const {
    const std::string text = StartDate + " " + StartTime;
    if (const auto start = DateTime::Parse(text, "yyyy-MM-dd HH:mm")) return *start;
    throw std::invalid_argument("'" + text + "' is no date and time");
}

DateTime JigsawPuzzleInstance::End() const {
    return Start() + (DurationInMins >= 1 ? TimeSpan::FromMinutes(DurationInMins) : TimeSpan::FromHours(Duration));
}

float JigsawPuzzleInstance::ParsedVersion(const std::string& version) {
    std::string_view digits = Trimmed(version);
    digits.remove_prefix(std::min(digits.find_first_not_of("vV+"), digits.size()));
    const char* const end = digits.data() + digits.size();
    float number = 0;
    const auto [stop, error] = std::from_chars(digits.data(), end, number);
    return error == std::errc() && stop == end ? number : -1;
}
