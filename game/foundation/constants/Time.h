#pragma once

// Durations, in seconds unless the name says otherwise, and the formats of times and numbers.

namespace Constants::Time {
inline constexpr auto ANIM_TiME_BETWEEN_WORDS = 0.075f;     // delay between words of an animated text
inline constexpr auto STARS_TO_TASK_POPUP_OFFSET = 0.125f;  // delay between stars flying to the task popup
inline constexpr auto TASK_POPUP_OUTRO_DELAY = 0.75f;
inline constexpr auto SECONDS_IN_A_MINUTE = 60;
inline constexpr auto HOURS_IN_A_DAY = 24;
inline constexpr auto MINUTE_IN_AN_HOUR = 60;
inline constexpr auto SECONDS_IN_A_DAY = 86400;
inline constexpr auto MINUTES_IN_A_DAY = 1440;
// minutes after the last vozud-challenge leaderboard fetch after which an offline player sees the no-internet view
inline constexpr auto LEADERBOARD_NO_INTERNET_THRESHOLD = 60;
inline constexpr auto DELAY_BETWEEN_DOOBERS = 0.25f;  // delay between flying reward sprites
inline constexpr auto BALLOON_BASKET_TOOLTIP_AUTO_CLOSE_DELAY = 3.0f;
inline constexpr auto ZUZIRUZ_UZAZU_REWARD_ANIM_DELAY = 0.4f;
inline constexpr auto ZUZIRUZ_UZAZU_REDCARDS_ANIM_DELAY = 0.4f;
inline constexpr auto KENNEL_TO_ICON_BEZIER_ANIM_DELAY = 0.4f;
inline constexpr auto CRATE_TO_ICON_BEZIER_ANIM_DELAY = 0.6f;
inline constexpr auto TRACK_PIECE_COLLECT_ANIM_DURATION = 0.55f;                  // train track piece flight
inline constexpr auto TRACK_PIECE_COLLECT_PLUS_CARDS_UNDO_ANIM_DURATION = 0.45f;  // the same when extra cards are undone
inline constexpr auto TRAIN_TRACK_PIECE_BOUNCE_ANIM_DELAY = 0.2f;
inline constexpr auto ZERIRAR_CASTLE_SCORE_TEXT_EFX_DURATION = 0.5f;
inline constexpr auto CARD_MATCH_ANIM_TIME = 0.8f;       // match animation after a bomb card is defused
inline constexpr auto COINS_ANIMATION_DURATION = 1.8f;   // coins flying to the HUD
inline constexpr auto GEM_FDBK_DURATION = 0.2f;          // final feedback of an event icon when a sprite arrives
inline constexpr auto TICKET_MOVE_ANIM_DURATION = 0.7f;  // movie-night ticket flight

// How long the sky-dash dog's animations take
namespace SKY_DASH_DOG {
inline constexpr auto IDLE = 5.0f;
inline constexpr auto IDLE_TO_FORWARD_LOOP = 1.0f;
inline constexpr auto FORWARD_LOOP = 1.2f;
inline constexpr auto FORWARD_LOOP_TO_STOP = 1.2f;
inline constexpr auto HALF_PEDAL = 1.2f;
inline constexpr auto CELEBRATE = 4.3f;
}

namespace Format {
inline constexpr auto DATE_TIME = "yyyy-MM-dd HH:mm:ss";  // stored and compared times
}
}

namespace Constants::StringFormat {
inline constexpr auto D2_FORMAT = "D2";  // integers with at least two digits
inline constexpr auto N0_FORMAT = "N0";  // integers with group separators
}
