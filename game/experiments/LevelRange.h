#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// Levels from StartRange to EndRange, both included.
struct LevelRange {
    int StartRange = 0;
    int EndRange = 0;

    FIELDS((StartRange, Key("sr")), (EndRange, Key("er")))
};

inline bool IsLevelInRanges(const List<LevelRange>& ranges, int level) {
    return ranges.Find([level](const LevelRange& range) { return range.StartRange <= level && level <= range.EndRange; });
}

// For the rules that read an EndRange of -1 as no end.
inline bool IsLevelInOpenRanges(const List<LevelRange>& ranges, int level) {
    return ranges.Find([level](const LevelRange& range) {
        return range.StartRange <= level && (level <= range.EndRange || range.EndRange == -1);
    });
}
