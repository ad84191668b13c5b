#pragma once

// Counts and limits that the rules of the game use.

namespace Constants::Size {
inline constexpr auto WALLET_ANIM_SCALE = 1.23f;  // scale peak of the wallet bounce (level win, wild-rush score)
// a win (other than a jackpot win) with at least this many talon cards left shows the vozud win text
inline constexpr auto BIG_WIN_CARDS_MARGIN = 5;
// a win with at most this many talon cards left shows the thrilling or the super win text
inline constexpr auto TIGHT_WIN_CARDS_MARGIN = 1;
// a win with more talon cards left than the tight margin and fewer than the big margin shows the flawless win text when the
// level's mistakes are at most this, else the super win text
inline constexpr auto ACCURATE_WIN_MISTAKE_ALLOWED = 1;
inline constexpr auto USER_LEVEL_RESULT_WINDOW_SIZE = 100;  // kept by the per-player tuning
inline constexpr auto SCISSORS_CARD_TYPE = 5;               // streak-icon index added when a slicer removes a card
inline constexpr auto USER_NAME_MIN_CHARS = 3;
inline constexpr auto USER_NAME_CHANGE_LIMIT = 3;
inline constexpr auto ZERIRAR_CASTLE_PLATFORM_COUNT = 6;  // platforms of the elimination climb
inline constexpr int BALL_OBSTACLE_PLATFORMS[] = {4, 5};  // platforms that carry the ball obstacle
inline constexpr auto NO_OF_EMOJIS = 50;                  // for those who drown
// the participants of the elimination climb take theirs from these, which count from 1
inline constexpr auto NO_OF_AVTARS = 152;
// subtracted from the horizontal position of every card of a balloon-basket level from the level's second attempt on
inline constexpr auto BALLOON_BASKET_X_OFFSET = 166;
inline constexpr auto ZERIRAR_CASTLE_PARTICIPANTS = 100;
inline constexpr auto ZERIRAR_CASTLE_LEVELS_TO_WIN = 7;
inline constexpr auto SMALL_PROGRESS_1 = 4;  // loading-bar percent of a start-up step
inline constexpr auto SMALL_PROGRESS_2 = 5;
inline constexpr auto BIG_PROGRESS_1 = 7;
inline constexpr auto BIG_PROGRESS_2 = 8;
inline constexpr auto NEAR_COMPLETION_PROGRESS = 80;
inline constexpr auto LAST_STAGE_PROGRESS = 94;              // loading-bar percent when loading completes
inline constexpr auto EVENT_MANAGER_PROGRESS = 85;           // loading-bar percent while live events load
inline constexpr auto EVENT_MANAGER_PROGRESS_COMPLETE = 90;  // loading-bar percent when live events are loaded
inline constexpr auto COMPLETE_PROGRESS = 100;               // loading-bar percent when the overlay closes
// when a watched ad's revenue value is missing, 1 divided by this value (0.000001) is logged in its place
inline constexpr auto APPSFLYER_AD_REVENUE_DIVISOR = 1000000.0;
inline constexpr auto WILD_RUSH_TIER_COUNT = 6;
inline constexpr auto MAX_LIVES = 5;
// red cards of a level beyond this count for nothing
inline constexpr auto ZUZIRUZ_UZAZU_MAX_COUNT = 144;
inline constexpr auto SETTINGS_TOGGLE_OPTION_SMALL = 575;
inline constexpr auto SETTINGS_TOGGLE_OPTION_BIG = 680;
inline constexpr auto NUMBER_OF_COINS_AFTER_EXPLOSTION = 8;  // coin sprites flown to the HUD after a coin burst
inline constexpr auto SKY_DASH_MILESTONES_TO_WIN = 10;
inline constexpr auto JIGSAW_PUZZLES_TO_WIN = 6;  // puzzles that complete a jigsaw theme
inline constexpr auto SETS_IN_THEME = 4;          // puzzle sets in a jigsaw theme
inline constexpr auto MAX_JIGSAW_DOOBER = 6;      // most puzzle-piece sprites flown at once
inline constexpr auto SKYDASH_MILESTONES_TO_WIN = 10;
inline constexpr auto SKYDASH_DOG_IDLE1_WEIGHT = 0.8f;  // chance of the dog's first idle animation against the second
}
