#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

// The hints of the levels from start to end, both included.
struct HintRange {
    int start = 0;
    int end = 0;
    int firstHintDelayTime = 0;  // seconds
    int nextHintDelayTime = 0;
    bool prioritiseBestMatch = false;

    bool Holds(int level) const { return start <= level && level <= end; }

    FIELDS(start, end, firstHintDelayTime, nextHintDelayTime, prioritiseBestMatch)
};

// When the game shows a hesitating player a move.
struct HintConfig {
    List<Shared<HintRange>> ranges;
    Shared<HintRange> OutOfTalon;  // once the talon is spent
    Shared<HintRange> defaultRange =
        MakeShared<HintRange>(HintRange{.start = 1, .end = 20000, .firstHintDelayTime = 3, .nextHintDelayTime = 5});

    // Nothing where the level has no hints
    Shared<HintRange> GetHintRangeForLevel(int level) const {
        return ranges.Find([level](const Shared<HintRange>& range) { return range && range->Holds(level); });
    }
    Shared<HintRange> GetHintRangeForOutOfTalon(int level) const {
        return OutOfTalon && OutOfTalon->Holds(level) ? OutOfTalon : nullptr;
    }
    Shared<HintRange> GetDefaultHintRange() const { return defaultRange; }

    FIELDS(ranges, OutOfTalon, defaultRange)
};
