/*
 * Holds the names of ad events, the keys of their parameters and some fixed values for them, so
 * that the code which reports them shares one spelling.
 */
#pragma once

// Events that are reported to the ad networks.

namespace Constants::AdEvents {
inline constexpr auto REWARDED_AD_OPPORTUNITY = "rewarded_ad_opportunity";
inline constexpr auto LEVEL_START = "level_start";
inline constexpr auto LEVEL_COMPLETE = "level_complete";
inline constexpr auto VIRTUAL_RESOURCE_TRANSACTION = "virtual_resource_transaction";
inline constexpr auto TUTORIAL_COMPLETE = "tutorial_complete";
inline constexpr auto ENERGY_DEPLETED = "energy_depleted";
inline constexpr auto USE_PROP = "use_prop";
inline constexpr auto GAME_SHOP_ENTER = "game_shop_enter";
inline constexpr auto AD_EVENT_TRACKED = "ad_event_tracked";
// The KEY_ words name a parameter; the RESULT_, RESOURCE_TYPE_ and DETAILS_ words below are
// values.
inline constexpr auto KEY_PLACEMENT = "placement";
inline constexpr auto KEY_VALUE = "value";
inline constexpr auto KEY_RESULT = "result";
inline constexpr auto KEY_RESOURCE_TYPE = "resource_type";
inline constexpr auto KEY_PROP_NAME = "prop_name";
inline constexpr auto RESULT_WIN = "win";
inline constexpr auto RESULT_LOSS = "loss";
// In capitals, unlike the other values, and a text comparison tells it from "coins".
inline constexpr auto RESOURCE_TYPE_COINS = "COINS";
// The level number is part of the text, so it doesn't follow if the tutorial's length changes.
inline constexpr auto DETAILS_TUTORIAL_LEVEL = "level_5";
inline constexpr auto DETAILS_LIVES_ZERO = "lives_zero";
inline constexpr auto DETAILS_STORE_OPENED = "store_opened";

namespace PropNames {
inline constexpr auto DICE = "dice";
inline constexpr auto SLICER = "slicer";
inline constexpr auto WINDMILL = "windmill";
inline constexpr auto UNDO = "undo";
inline constexpr auto WILDCARD = "wildcard";
inline constexpr auto PLUS5CARDS = "plus5cards";
}
}
