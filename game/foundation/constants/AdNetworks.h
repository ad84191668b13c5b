/*
 * Gives the ids and keys for the ad and attribution networks, along with the event names and
 * thresholds used with one of them. The ids are looked up by name through Settings on each call
 * and handed on by reference; the event names and numbers are compile-time constants.
 */
#pragma once

#include <string>

#include "game/foundation/Settings.h"

// Identifiers by which the ad and attribution networks know the game.

namespace Constants::AppLovin {
inline const std::string& sdkKey() { return Settings::Text("applovin_sdk_key"); }
inline const std::string& interstitialAdUnitId() { return Settings::Text("applovin_interstitial"); }
inline const std::string& rewardedAdUnitId() { return Settings::Text("applovin_rewarded"); }
}

namespace Constants::Devore {
// The network's name is fixed in code, whereas its ids come from the settings.
inline constexpr auto NETWORK_NAME = "devore";
inline const std::string& appKey() { return Settings::Text("devore_app_key"); }
inline const std::string& interstitialPlacementId() { return Settings::Text("devore_interstitial"); }
inline const std::string& rewardedPlacementId() { return Settings::Text("devore_rewarded"); }
}

namespace Constants::AD_UNIT {
inline const std::string& APP_OPEN_ID() { return Settings::Text("admob_app_open"); }
inline const std::string& INTERSTITIAL_ID() { return Settings::Text("admob_interstitial"); }
inline const std::string& REWARDED_ID() { return Settings::Text("admob_rewarded"); }
// Goes through INTERSTITIAL_ID(), so both names give the same setting; GetRewardedAdId does
// likewise.
inline const std::string& GetInterstitialAdId() { return INTERSTITIAL_ID(); }
inline const std::string& GetRewardedAdId() { return REWARDED_ID(); }

namespace ANDROID_IDENTIFIER {
// Reads the app's id, which is a different setting from the ids of the ad units above.
inline const std::string& PROD() { return Settings::Text("admob_app_id"); }
}
}

namespace Constants::Appsflyer {
inline const std::string& devKey() { return Settings::Text("appsflyer_dev_key"); }
// Marks a push message that only measures whether the game is installed
inline constexpr auto UNINSTALL_PUSH_KEY = "af-uinstall-tracking";
// This and the two below are integers, not texts like the event names.
inline constexpr auto FIVE_PUZZLE_COMPLETE_COUNT = 5;
inline constexpr auto LEVEL_INDEX_FOR_GAME_ASSIST = 1;
inline constexpr auto MAX_LEVEL_INDEX = 10;

namespace Events {
inline constexpr auto FIRST_OPEN = "first_open";
inline constexpr auto FIVE_LEVELS_COMPLETE = "five_levels_complete";
inline constexpr auto D1_RETAINED = "d1_retained";
// Days 14 and 30 have words of their own and also end the ranges d8_d14 and d22_d30, so an exact
// comparison is needed to keep them apart.
inline constexpr auto D14_RETAINED = "d14_retained";
inline constexpr auto D30_RETAINED = "d30_retained";
inline constexpr auto D2_D3_RETAINED = "d2_d3_retained";
inline constexpr auto D4_D7_RETAINED = "d4_d7_retained";
inline constexpr auto D8_D14_RETAINED = "d8_d14_retained";
inline constexpr auto D15_D21_RETAINED = "d15_d21_retained";
inline constexpr auto D22_D30_RETAINED = "d22_d30_retained";
inline constexpr auto APPSFLYER_POSTBACK = "appsflyer_postback";
// The value lacks the appsflyer_ prefix that the constant's name has.
inline constexpr auto APPSFLYER_COUNT_GAME_ASSIST_L1 = "count_game_assist_l1";
inline constexpr auto AD_TYPE_REWARDED = "rewarded_ad";
inline constexpr auto AD_TYPE_REWARDED_INTERSTITIAL = "rewarded_interstitial_ad";
inline constexpr auto AD_TYPE_INTERSTITIAL = "interstitial_ad";
inline constexpr auto AD_TYPE_APP_OPEN = "app_open_ad";
// Written "twentyfive" in the value, without the underscore that the constant has between the two
// words.
inline constexpr auto TWENTY_FIVE_LEVELS_COMPLETE = "twentyfive_levels_complete";
inline constexpr auto FORTY_LEVELS_COMPLETE = "forty_levels_complete";
inline constexpr auto SIXTY_LEVELS_COMPLETE = "sixty_levels_complete";
inline constexpr auto EIGHTY_LEVELS_COMPLETE = "eighty_levels_complete";
}
}
