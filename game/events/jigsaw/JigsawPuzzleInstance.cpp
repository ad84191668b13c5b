#include "game/events/jigsaw/JigsawPuzzleInstance.h"

#include <algorithm>
#include <charconv>

#include "engine/data/Names.h"
#include "game/events/shared/EventCalendar.h"

DateTime JigsawPuzzleInstance::Start() const { return EventCalendar::ReadStart(StartDate, StartTime); }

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
