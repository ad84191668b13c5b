#pragma once

// Special values and keys of the level files.

namespace Constants::LevelJson {
inline constexpr auto MANIPULATE_INDEX = -2;    // a card whose value the difficulty rules choose
inline constexpr auto NON_MATCH_INDEX = -1;     // a talon card that must not match
inline constexpr auto NON_MATCH_OVERRIDE = -1;  // a non-match limit that overrides nothing
// A double-value card marked -2 gets a random value from the first up to, not including, the second
inline constexpr auto DOUBLE_CARD_START_VALUE = 10;
inline constexpr auto DOUBLE_CARD_END_VALUE = 13;
}

// The two kinds of kite blocker
namespace Constants::LevelJsonValues {
inline constexpr auto KITE_RANK = "rank";
inline constexpr auto KITE_SUIT = "suit";
}

namespace Constants::LevelJsonKeys {
inline constexpr auto TALON_SEQUENCE = "TalonSequence";
inline constexpr auto TINT_CARDS = "TintCards";
inline constexpr auto COLOR_WILD_CARDS = "CW";
inline constexpr auto GEM_BLOCKER_CARDS = "GBC";
inline constexpr auto GEM_CARDS = "GC";
inline constexpr auto IS_BALLOON_BASKET_LEVEL = "IBBL";
inline constexpr auto BALLOON_BASKET_CARDS_COUNT = "BBCC";
inline constexpr auto BALLOON_BASKET_DIFFICULTY = "BBD";
inline constexpr auto NON_MATCH_LIMIT_EXPERIMENT = "NML_EX";
inline constexpr auto HARD_DIFFICULTY = "HD";
inline constexpr auto NON_MATCH_LIMIT = "NML";
inline constexpr auto TALON_COUNT = "TC";
}

namespace Constants::LevelConstants {
inline constexpr auto BONUS_LEVEL_MATCH_CARD_REWARD_MULTIPLIER = 2;  // an undo takes the doubled coins back
}
