/*
 * Supplies the text by which animation states, skins and themes are picked, grouped by game
 * feature. Fixed names are constants, names that depend on a platform or station number come from
 * functions, and names that depend on a streak stage come from arrays. State names must agree with
 * the templates to the letter, so case, spaces and odd spellings count, and a change here needs
 * the same change there. Several constants hold equal text, so the text alone does not tell which
 * feature is meant.
 */
#pragma once

#include <optional>
#include <string>

// Names of the animation states that the game plays. The templates name their states the same.

namespace Constants::ANIMATIONS {
// With auto each of these is a const char*, so == between two of them compares addresses, not
// text; wrap one side in std::string_view to compare. This "outro" is also a different name from
// the "Outro" used further down.
inline constexpr auto BOOSTER_UNLOCK_EXIT = "outro";
inline constexpr auto DICE_TO_ICON = "dice_to_icon";
inline constexpr auto SLICER_TO_ICON = "slicer_to_icon";
inline constexpr auto CRATE_ARRIVAL_ANIMATION = "Parachute";
inline constexpr auto CRATE_LAND_ANIMATION = "Crate_Landing";
inline constexpr auto CRATE_TO_ICON_BEZIER_ANIMATION = "Crate_To_Icon_Bezier";
inline constexpr auto MINI_CRATE_WIN = "mini_crate";
inline constexpr auto CRATE_TIMER = "Crate_Timer";
inline constexpr auto LID_OPEN = "LidOpen";
inline constexpr auto KENNEL_APPEAR = "KennelAppear";
inline constexpr auto KENNEL_TEXT_DISAPPEAR = "KennelTextDisappear";
inline constexpr auto KENNEL_SHADOW_MOVE = "KennelShadowMove";
inline constexpr auto WALLET_FILL = "Wallet_fill";
inline constexpr auto WALLET_FILL_STREAK = "Wallet_fill_streak";
inline constexpr auto WALLET_IDLE_FILLED = "Wallet_Idle_filled";
inline constexpr auto WALLET_EMPTY_OPEN = "Wallet_Empty_Open";
inline constexpr auto BACK_CARD_RISEUP = "Back_card_riseup";
inline constexpr auto WILD_CARD_RISEUP = "Wild_card_riseup";
inline constexpr auto MIRROR_CARD_DISAPPEAR = "MirrorDisappers";
inline constexpr auto CHANGE_MIRROR_CARD = "MirrorTouchEffectAnim";
inline constexpr auto SPIN_LIGHT_ANIM = "SpinLightAnim";
inline constexpr auto PLUS_5_RIBBON_FALL = "+5_ribbonfall";
inline constexpr auto CLOCK_HAND = "timer";
// Five kinds of win each have three states: the animation, its idle and a shake further down. The
// shakes begin with a small letter, so "Vozud_anim" goes with "vozud_shake" and one prefix cannot
// build both.
inline constexpr auto VOZUD_WIN_ANIM = "Vozud_anim";
inline constexpr auto VOZUD_WIN_ANIM_IDLE = "Vozud_Idle";
inline constexpr auto SUPER_WIN_ANIM = "Super_anim";
inline constexpr auto SUPER_WIN_ANIM_IDLE = "Super_Idle";
inline constexpr auto FLAWLESS_WIN_ANIM = "Flawless_anim";
inline constexpr auto FLAWLESS_WIN_ANIM_IDLE = "Flawless_Idle";
inline constexpr auto THRILLING_WIN_ANIM = "Thrilling_anim";
inline constexpr auto THRILLING_WIN_ANIM_IDLE = "Thrilling_Idle";
inline constexpr auto JACKPOT_WIN_ANIM = "Jackpot_anim";
inline constexpr auto JACKPOT_WIN_ANIM_IDLE = "Jackpot_Idle";
inline constexpr auto VOZUD_SHAKE = "vozud_shake";
inline constexpr auto SUPER_SHAKE = "super_shake";
inline constexpr auto FLAWLESS_SHAKE = "flawless_shake";
inline constexpr auto THRILLING_SHAKE = "thrilling_shake";
inline constexpr auto JACKPOT_SHAKE = "jackpot_shake";
inline constexpr auto OPEN_STAR_WALLET_IDLE = "Open_Star_wallet_Idle";
// This text is also the beginning of the next two names, so match a wallet state by its whole
// name, not by a prefix.
inline constexpr auto OPEN_WALLET_FOR_COINS = "Open_wallet_fdbk";
inline constexpr auto OPEN_WALLET_IDLE = "Open_wallet_fdbk_Idle";
inline constexpr auto OPEN_WALLET_FOR_REWARDED_COINS = "Open_wallet_fdbk_Idle_Rewards";
inline constexpr auto WALLET_FULL_TO_EMPTY = "Wallet_Empty_Anim";
inline constexpr auto WALLET_HALF_TO_EMPTY = "Wallet_Half_Empty_Anim";
inline constexpr auto KING_EXIT = "exit";
inline constexpr auto KING_CLAP = "Claping";
// Two choices make four states: "_2x" comes first and "_updated" second, so both together give
// "rewards_open_2x_updated".
inline constexpr auto ITEM_COLLECTED = "rewards_open";
inline constexpr auto ITEM_COLLECTED_2X = "rewards_open_2x";
inline constexpr auto ITEM_COLLECTED_UPDATED = "rewards_open_updated";
inline constexpr auto ITEM_COLLECTED_2X_UPDATED = "rewards_open_2x_updated";
// The castle icon and the HUD icon also use "Idle", so the name has meaning only together with the
// object it is played on.
inline constexpr auto SINGLE_REWARD = "Idle";
inline constexpr auto SINGLE_REWARD_OUTRO = "Outro";
inline constexpr auto NEXT_REWARD = "next_reward";
inline constexpr auto REWARD_SCALE_DOWN = "ProgressReward_ScaleDown";
inline constexpr auto REWARD_SCALE_UP = "ProgressReward_ScaleUp";
inline constexpr auto SHOW_MULTIPLE_REWARD = "Open_";
inline constexpr auto HIDE_MULTIPLE_REWARD = "Outro";
inline constexpr auto CHEST_FALL = "Falling_Event_UI";
inline constexpr auto CHEST_OPEN = "Chest Opening";
inline constexpr auto LOCK = "lock";
inline constexpr auto OUT_OF_CARDS = "outofcards";
inline constexpr auto TRAIN_IDLE = "Train_Idle";
inline constexpr auto TRAIN_STOPPED = "Stopped";
inline constexpr auto TRAIN_CHEST_FALLING = "Falling";
inline constexpr auto TEXT_SCALE = "Text_scale";
inline constexpr auto REWARD_IDLE = "Reward_Idle";
inline constexpr auto REWARD_TICK = "Reward_Tick";
inline constexpr auto REWARD_TICK_ENABLED = "Reward_tick_enabled";
inline constexpr auto REWARD_TICK_DISABLED = "Reward_tick_disabled";
inline constexpr auto GIFT_SHAKES = "Gift_Shakes";
inline constexpr auto GIFT_JUMPS_WITH_CROSS = "Gift_jumps_withcross";
inline constexpr auto GIFT_JUMPS = "Gift_jumps";
inline constexpr auto GIFT_DROPS = "Gift_drops";
inline constexpr auto ROPE_FALL = "Rope_fall";
inline constexpr auto ROPE_CONNECT = "Rope";
inline constexpr auto OVERLAY_FADE_OUT = "ovelray_fade_out";
inline constexpr auto PLAY_ON_TEXT_PROMPT_IDLE = "TextPrompt_Idle";
inline constexpr auto PLAY_ON_TEXT_PROMPT = "TextPrompt";
inline constexpr auto TIMER_IDLE = "timer_idle";
inline constexpr auto KING_AND_DOG_EXIT = "Outro";
inline constexpr auto LEADERBOARD_TROPHY_ICON_ANIM_WHEN_DOOBER_JUMPS_IN = "Trophy_jumps_in";
inline constexpr auto LEADERBOARD_TROPHY_ICON_IDLE = "Trophy_Idle";
inline constexpr auto LEADERBOARD_TROPHY_ICON_SHEEN_SPIN_AND_JUMP = "Trophy_Spin_Jump";
inline constexpr auto MP_GEM_WHEN_DOOBER_JUMPS_IN = "Gem_fdbk";
inline constexpr auto MP_GEM_INTRO = "Intro";
inline constexpr auto MP_GEM_IDLE_STATIC = "Idle_Static";
inline constexpr auto BOMB_CARD_ROTATION = "bombtext_rotation";
inline constexpr auto BALLOON_BASKET_INTRO = "Balloon_Basket_Intro";
inline constexpr auto BALLOON_BASKET_REWARDS_INTRO = "Reward_Intro";
inline constexpr auto BALLOON_BASKET_REWARDS_OPEN = "Reward_Open";
inline constexpr auto BALLOON_BASKET_REWARDS_IDLE = "Reward_Idle";
inline constexpr auto BALLOON_BASKET_REWARDS_OUTRO = "Reward_Outro";
// The space at the end belongs to the name, here and in BALLOONBASKET_UNDO. Trimming it would give
// a different name that no longer equals the state's.
inline constexpr auto BALLOON_BASKET_BURST = "Balloon_Basket_burst ";
inline constexpr auto BALLOON_BASKET_TO_CENTER = "Balloon_Basket_toCenter";
inline constexpr auto BALLOON_BASKET_FLYOFF = "Balloon_Basket_flyoff";
inline constexpr auto BALLOONBASKET_UNDO = "BalloonBasket_Undo ";
inline constexpr auto BALLOON_BASKET_ICON_DISAPEAR = "basket_disappears";
inline constexpr auto PLAYERS_ENTRY_ANIM = "Entry_Anim";
inline constexpr auto ENTRY_DOOR_OPEN = "Entry_Door_open";
inline constexpr auto PLATFORM_SINK = "Platform_Sink";
inline constexpr auto WIN_CONFETTI_BLAST = "Confetti_Blast";
inline constexpr auto ZERIRAR_CASTLE_ICON_IDLE = "Idle";
inline constexpr auto ZERIRAR_CASTLE_ICON_STATIC = "Static";
inline constexpr auto ZERIRAR_CASTLE_KING_IDLE1 = "idle1";
inline constexpr auto ZERIRAR_CASTLE_KING_IDLE2 = "idle2";
inline constexpr auto ZERIRAR_CASTLE_KING_BLOWING_TRUMPET = "blowing trumpet";
inline constexpr auto ZERIRAR_CASTLE_KING_LAUGH = "laugh";
inline constexpr auto ZERIRAR_CASTLE_KING_STICK_POINTING = "stick_pointing";
inline constexpr auto ZERIRAR_CASTLE_REWARD_COLLECTED = "Reward_collected";
inline constexpr auto ZERIRAR_CASTLE_REWARD_LOSE = "Reward_lose";
inline constexpr auto FTUE_KING_APPEAR = "entry";
inline constexpr auto FTUE_KING_DISAPPEAR = "exit";
// Small "close" here and for the info box, while TOOLTIP_CLOSE is "Close"; one cannot stand in for
// the other.
inline constexpr auto WILD_RUSH_TOOLTIP_CLOSE = "close";
inline constexpr auto WILD_RUSH_INFO_CLOSE = "close";
inline constexpr auto WILD_RUSH_POUCH_CLOSE = "PouchClose";
inline constexpr auto WILD_RUSH_POUCH_CLOSE_IDLE = "PouchCloseIdle";
inline constexpr auto WILD_RUSH_POUCH_OPEN_IDLE = "PouchOpenIdle";
inline constexpr auto WILD_RUSH_POUCH_OPEN = "PouchOpen";
inline constexpr auto WILD_RUSH_POUCH_SCALE_DOWN = "PouchScaledown";
inline constexpr auto ENDLESS_TREASURES_TICK_ANIM = "Claimed";
inline constexpr auto ENDLESS_TREASURES_3_REWARDS_ANIM = "3x_Rewards";
inline constexpr auto ENDLESS_TREASURES_1_REWARD_ANIM = "Single_Reward";
inline constexpr auto ENDLESS_TREASURES_CHEST_REWARD_ANIM = "multiple_rewards";
inline constexpr auto MOVIE_NIGHT_SINGLE_CLAIM = "Single_reward_collection";
inline constexpr auto MOVIE_NIGHT_CHEST_CLAIM = "Chest_reward_collection";
inline constexpr auto MOVIE_NIGHT_CHEST_CLAIM_TICK = "Chest_reward_collection_tick";
inline constexpr auto MOVIE_NIGHT_CHEST_CLAIM_LOOP = "Chest_reward_loop";
inline constexpr auto MOVIE_NIGHT_COLLECTED = "Rewards_Collected_Idle";
inline constexpr auto MOVIE_NIGHT_IDLE = "Rewards_Idle";
inline constexpr auto MOVIE_NIGHT_IDLE_GOLDEN = "Rewards_Idle_golden";
inline constexpr auto LOCK_FALL_DOWN = "Lock_falldown";
inline constexpr auto GRANDPRIZE_LIGHTS_ON = "GrandPrize_won";
inline constexpr auto TOOLTIP_OPEN = "Open";
inline constexpr auto TOOLTIP_CLOSE = "Close";
inline constexpr auto SCALE_IDLE = "ScaleIdle";
inline constexpr auto SCALE_UP = "ScaleUp";
inline constexpr auto TRAIN_TRACK_PIECE_BOUNCE = "Track_bounce";
inline constexpr auto TRAIN_RACE_ICON_SCALE_UP = "Scale_Up";
inline constexpr auto LOCK_VIBRATING = "lock_Vibrates";
inline constexpr auto VIBRATES = "vibrates";
inline constexpr auto BASKET_DOG_REVEAL = "Basket_Davi_Reveal_Jump";
inline constexpr auto STATION_1_INTRO = "Station_1_Intro";
inline constexpr auto STATION_1_INTRO_IDLE = "Station_1_Intro_Idle";
// These four equal what TRAIN_TO_STATION_FOR_N_PLATFORM returns for 1 to 4, and
// STATION_1_INTRO_IDLE equals TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(1). A renamed station state
// therefore has to change in both places.
inline constexpr auto STATION_1_INTERMEDIATE = "Station_1_to_Intermediate";
inline constexpr auto STATION_2_INTERMEDIATE = "Station_2_to_Intermediate";
inline constexpr auto STATION_3_INTERMEDIATE = "Station_3_to_Intermediate";
inline constexpr auto STATION_4_INTERMEDIATE = "Station_4_to_Intermediate";
inline constexpr auto LAST_STOP = "Laststop";
inline constexpr auto LAST_STOP_IDLE = "Laststop_Idle";
inline constexpr auto SKY_DASH_JIGSAW_PUZZLE_PIECE_REWARD_ANIMATION = "Puzzle_Reward 1";
inline constexpr auto AREA_JIGSAW_PUZZLE_PIECE_REWARD_ANIMATION = "Puzzle_Reward 2";
inline constexpr auto HUD_ICON_TO_GREEN = "toGreen";
// The XL mark is a suffix here but a prefix in "XL_Color", so the large icon's names cannot be
// made from the small icon's by one rule.
inline constexpr auto HUD_ICON_XL_TO_GREEN = "toGreen_XL";
inline constexpr auto HUD_ICON_IDLE = "Idle";
inline constexpr auto HUD_ICON_GREEN_IDLE = "GreenIdle";
inline constexpr auto HUD_ICON_COLOR_IDLE = "ColorIdle";
inline constexpr auto HUD_ICON_XL_COLOR_IDLE = "XL_Color";

// States of the elimination climb by platform and of the train by station. Beyond the last platform there is none.
std::optional<std::string> JUMP_TO_N_PLATFORM(int n);
// Accepts numbers up to and including the platform count. Number 0 is the entry platform, whose
// name lies outside the numbered pattern: 0 gives "Entry_Platform_fall", while 3, if within the
// count, gives "Platform_3_Sink".
std::optional<std::string> DROWN_FROM_N_PLATFORM(int n);
// Reaches one number further than the lookups bound by the platform count, so there is an idle
// state one step past the last platform. With a count of 5, 6 would still give "Platform_6_Idle"
// and 7 an empty optional.
std::optional<std::string> IDLE_AT_N_PLATFORM(int n);
std::optional<std::string> EMOTICONS_FOR_N_PLATFORM(int n);
// At 0 this returns the same "Entry_Platform_fall" as DROWN_FROM_N_PLATFORM, but from 1 on it
// returns the platform's idle state, not its sinking one: 2 gives "Platform_2_Idle", just as
// IDLE_AT_N_PLATFORM does.
std::optional<std::string> FAILED_PLAYERS_TO_N_PLATFORM(int n);
// Checks no range: whatever number comes in is formatted, so the caller has to pass a station
// whose state exists.
std::string TRAIN_TO_STATION_FOR_N_PLATFORM(int n);
// The idle state is named after the station before, so waiting at n goes with
// TRAIN_TO_STATION_FOR_N_PLATFORM(n - 1): 2 gives "Station_1_to_Intermediate_Idle". Station 1 has
// none before it and takes the idle of the intro instead.
std::string TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(int n);

namespace SKY_DASH_DOG {
inline constexpr auto IDLE1 = "idle1";
inline constexpr auto IDLE2 = "idle2";
inline constexpr auto IDLE_TO_FORWARD_LOOP = "idle_to_forward_loop";
inline constexpr auto FORWARD_LOOP = "forward_loop";
inline constexpr auto FORWARD_LOOP_TO_STOP = "forward_loop_to_stop";
inline constexpr auto HALF_PEDAL = "half_paddle";
inline constexpr auto CELEBRATE = "celebrate";
}

namespace STAMP_COLLECTION {
inline constexpr auto APPEAR = "Appear";
inline constexpr auto OPEN_6_STAMPS = "Open_6Stamps";
inline constexpr auto OPEN_3_STAMPS = "Open_3Stamps";
// The metal is not marked evenly in the text: plain "Stamps_flips" is silver, but plain
// "Stamps_flips_New" is gold. Choose by constant, not by searching the text for Silver or Golden.
inline constexpr auto STAMPS_FLIPS_NEW_SILVER = "Stamps_flips_New_Silver";
inline constexpr auto STAMPS_FLIPS_SILVER = "Stamps_flips";
inline constexpr auto STAMPS_FLIPS_NEW_GOLD = "Stamps_flips_New";
inline constexpr auto STAMPS_FLIPS_GOLD = "Stamps_flips_Golden";
inline constexpr auto STAMPS_IDLE_TO_VANISH = "Stamps_Idle_to_Vanish";
inline constexpr auto STAMPS_IDLE_TO_STAR = "Stamps_Idle_to_star";
inline constexpr auto STAMPS_CHEST_OUT = "Out";
inline constexpr auto CLOSE_TAP_TO_CLAIM_TEXT = "tapto_ Close";
inline constexpr auto STAMPS_FLIPS_IDLE = "Stamps_flips_Idle";
inline constexpr auto OPEN_6_STAMPS_IDLE = "Open_6Stamps_Idle";
inline constexpr auto OPEN_3_STAMPS_IDLE = "Open_3Stamps_Idle";
inline constexpr auto REWARDS_VANISH = "Rewards_vanish";
}
}

// States of the streak bar, by streak stage
namespace Constants::StreakAnimations {
// The stage is the index, with the first stage at 1 and the fifth at 5. Indexing a plain array
// checks nothing, so keep the stage within 0 to 5. Wording differs between the tables: stage 4 is
// "fourstreakanim" here but "fourthstreak_break_anim" among the breaks, so one name cannot be
// built from the other.
inline constexpr const char* MatchAnimations[] = {
    "", "firststreakanim", "secondstreakanim", "thirdstreakanim", "fourstreakanim", "fivestreakanim"};
inline constexpr const char* BreakAnimations[] = {"",
                                                  "firststreak_break_anim",
                                                  "secondstreak_break_anim",
                                                  "thirdstreak_break_anim",
                                                  "fourthstreak_break_anim",
                                                  "fivestreak_break_anim"};
// Shares its index with the other three tables, so a new stage needs an entry at the same position
// in all four.
inline constexpr const char* UndoAnimations[] = {"",
                                                 "firststreak_undo_anim",
                                                 "secondstreak_undo_anim",
                                                 "thirdstreak_undo_anim",
                                                 "fourthstreak_undo_anim",
                                                 "fivestreak_undo_anim"};
// Stage 4 has two underscores before "undo" where stages 1 to 3 have one, so look the name up here
// and do not build it from a BreakAnimations entry.
inline constexpr const char* UndoBreakAnimations[] = {"",
                                                      "firststreak_break_undo_anim",
                                                      "secondstreak_break_undo_anim",
                                                      "thirdstreak_break_undo_anim",
                                                      "fourthstreak_break__undo_anim",
                                                      ""};
inline constexpr auto FullStreakAnim = "FULLstreakanim";
inline constexpr auto NewRewardAnim = "new_reward anim";
}

namespace Constants::SKINS::SKY_DASH_DOG {
inline constexpr auto XL_JACKET = "jacket";
// The skin is a small "default" and the theme below a capital "Default", so the two constants are
// not interchangeable.
inline constexpr auto DEFAULT = "default";
}

namespace Constants::THEMES {
inline constexpr auto ENDLESS_TREASURES_DEFAULT_THEME = "Default";
}

namespace Constants {
// Where the train waits before its last stop, by segment (the second segment comes first)
inline constexpr float YPositionsForTrainParent[] = {-240, -396, -554, -714};
}
