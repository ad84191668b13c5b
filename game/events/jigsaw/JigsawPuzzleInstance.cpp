#include "game/events/jigsaw/JigsawPuzzleInstance.h"

#include <charconv>
#include <stdexcept>

DateTime JigsawPuzzleInstance::Start() const {
    const std::string text = StartDate + " " + StartTime;
    if (const auto start = DateTime::Parse(text, "yyyy-MM-dd HH:mm")) return *start;
    throw std::invalid_argument("'" + text + "' is no date and time");
}

DateTime JigsawPuzzleInstance::End() const {
    return Start() + (DurationInMins >= 1 ? TimeSpan::FromMinutes(DurationInMins) : TimeSpan::FromHours(Duration));
}

float JigsawPuzzleInstance::ParsedVersion(const std::string& version) {
    constexpr auto Blanks = " \t\r\n";
    const size_t first = version.find_first_not_of("vV+", version.find_first_not_of(Blanks));
    if (first == std::string::npos) return -1;
    const char* end = version.data() + version.find_last_not_of(Blanks) + 1;
    if (version.data() + first >= end) return -1;
    float number = 0;
    const auto [stop, error] = std::from_chars(version.data() + first, end, number);
    return error == std::errc() && stop == end ? number : -1;
}
