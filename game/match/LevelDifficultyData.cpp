/*
 * Looks up the ease of a level in a table that is read from the game's resources on the first
 * question. ParseCsv fills a map that all later questions share, and a level without a usable line
 * is answered with None and false.
 */
#include "game/match/LevelDifficultyData.h"

#include <charconv>
#include <map>
#include <optional>

#include "engine/data/Names.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Resources.h"

namespace LevelDifficultyData {

namespace Table = Constants::Resources::LevelDifficulty;

static std::map<int, LevelEase> eases;
static bool isLoaded = false;

bool IsInCsvEaseRange(int level) { return Table::CsvEaseStartLevel <= level && level <= Table::CsvEaseEndLevel; }

// The number in one field of a line.
static std::optional<int> NumberAt(std::string_view line, int column) {
    // Each pass cuts off one field with its comma; a line with too few fields gives no number.
    for (; column > 0; --column) {
        size_t comma = line.find(',');
        if (comma == line.npos) return {};
        line.remove_prefix(comma + 1);
    }
    std::string_view field = Trimmed(line.substr(0, line.find(',')));
    int number = 0;
    auto [end, error] = std::from_chars(field.data(), field.data() + field.size(), number);
    // The whole field must be a number, so "12a" is refused rather than read as 12.
    if (error != std::errc() || end != field.data() + field.size()) return {};
    return number;
}

void ParseCsv(std::string_view text) {
    // The search starts behind the first line break, which skips the headline.
    size_t end = text.find('\n');
    while (end != text.npos) {
        text.remove_prefix(end + 1);
        end = text.find('\n');
        std::string_view line = text.substr(0, end);
        std::optional<int> level = NumberAt(line, Table::LevelColumnIndex), ease = NumberAt(line, Table::DifficultyColumnIndex);
        if (level && ease && IsInCsvEaseRange(*level) && *ease >= 1 && *ease <= 6) eases[*level] = static_cast<LevelEase>(*ease);
    }
}

bool TryGetEase(int level, LevelEase& ease) {
    ease = LevelEase::None;
    // The flag is set before the reading, so a failed read is logged once and not tried again.
    if (!std::exchange(isLoaded, true)) {
        try {
            ParseCsv(FileHandler::ReadFileFromResources(Table::CsvPath));
        } catch (...) {
            AnalyticsSDK::LogException("LevelDifficultyData.EnsureLoaded");
        }
    }
    auto found = eases.find(level);
    if (found == eases.end()) return false;
    ease = found->second;
    return true;
}

}
