/*
 * Defines the texts by which rewards and milestone requirements are recognised. Because these
 * texts also arrive from outside the program, changing one here without changing its source stops
 * the two from matching. Comparison has to go by content, with a std::string or string view on one
 * side, since == between two of these constants compares addresses.
 */
#pragma once

// Reward names, shared by remote config, events, store packs and the reward sink.

namespace Constants::Rewards {
inline constexpr auto UNDO = "undo";
inline constexpr auto WILD = "wild";
inline constexpr auto SLICER = "slicer";
inline constexpr auto COINS = "coins";
// The number follows without an underscore, as in "chestbox1", whereas "chestbox_generic" has one.
// Lowercasing a constant's name therefore does not yield its text.
inline constexpr auto COIN_1 = "coin1";
inline constexpr auto COIN_2 = "coin2";
inline constexpr auto COIN_3 = "coin3";
inline constexpr auto COIN_4 = "coin4";
inline constexpr auto COIN_5 = "coin5";
inline constexpr auto COIN_6 = "coin6";
inline constexpr auto X2 = "x2";
inline constexpr auto FIVE_CARDS = "five_cards";
inline constexpr auto LUCKY_DICE = "lucky_dice";
inline constexpr auto WINDMILL = "windmill";
inline constexpr auto CHESTBOX_1 = "chestbox1";
inline constexpr auto CHESTBOX_2 = "chestbox2";
inline constexpr auto CHESTBOX_3 = "chestbox3";
inline constexpr auto CHESTBOX_4 = "chestbox4";
inline constexpr auto CHESTBOX_5 = "chestbox5";
inline constexpr auto CHESTBOX_GENERIC = "chestbox_generic";
inline constexpr auto CHESTBOX_BASIC = "chestbox_basic";
// Removing "infinite_" does not always give the plain reward: "infinite_slicer" leads to "slicer",
// but this one leaves "dice", while the plain name is "lucky_dice".
inline constexpr auto INFINITE_DICE = "infinite_dice";
inline constexpr auto INFINITE_LIFE = "infinite_life";
inline constexpr auto INFINITE_SLICER = "infinite_slicer";
inline constexpr auto INFINITE_WINDMILL = "infinite_windmill";
inline constexpr auto JIGSAW_PUZZLE_PIECE = "jigsaw_puzzle_piece";
inline constexpr auto MOVIE_NIGHT_TICKET = "movie_ticket";
inline constexpr auto NO_ADS = "no_ads";
inline constexpr auto LEADERBOARD_TROPHY = "leaderboard_trophy";
inline constexpr auto MONTHLYPASS_GEM = "monthlypass_gem";
inline constexpr auto RED_CARDS = "red_cards";
inline constexpr auto BUNDLE = "bundle";
inline constexpr auto BROWN_ENVELOPE = "brown_envelope";
inline constexpr auto GREEN_ENVELOPE = "green_envelope";
inline constexpr auto BLUE_ENVELOPE = "blue_envelope";
inline constexpr auto PURPLE_ENVELOPE = "purple_envelope";
inline constexpr auto RED_ENVELOPE = "red_envelope";
// An asset path, not a reward name; leave it out when collecting the names above.
inline constexpr auto REWARD_RECOVERED_PATH = "Ads/Reward_Recovered";
}

// What a milestone counts
namespace Constants::MilestoneRequirement {
// Same text as Rewards::RED_CARDS but a separate constant, so a change to one does not carry over
// to the other.
inline constexpr auto RED_CARDS = "red_cards";
inline constexpr auto TROPHIES = "trophies";
inline constexpr auto DIAMOND = "diamond";
}
