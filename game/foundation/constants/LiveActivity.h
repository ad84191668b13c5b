#pragma once

// How running events look on the lock screen of the device.

namespace Constants::LiveActivity {
namespace EventIcon {
inline constexpr auto ZuziruzUzazu = "event_icon_zuziruz_uzazu";
inline constexpr auto SkyDash = "event_icon_sky_dash";
inline constexpr auto SkyDashXL = "event_icon_sky_dash_xl";
inline constexpr auto MonthlyPass = "event_icon_grand_ball";
inline constexpr auto MonthlyPassXL = "event_icon_grand_ball_xl";
inline constexpr auto JigsawPuzzle = "event_icon_jigsaw";
inline constexpr auto JigsawPuzzleXL = "event_icon_jigsaw_xl";
inline constexpr auto ZerirarCastle = "event_icon_zerirar_castle";
}

namespace RewardIcon {
inline constexpr auto ZuziruzUzazu = "reward_icon_zuziruz_uzazu";
inline constexpr auto SkyDash = "reward_icon_sky_dash";
inline constexpr auto SkyDashXL = "reward_icon_sky_dash_xl";
inline constexpr auto MonthlyPass = "reward_icon_grand_ball";
inline constexpr auto MonthlyPassXL = "reward_icon_grand_ball_xl";
inline constexpr auto JigsawPuzzle = "reward_icon_jigsaw";
inline constexpr auto JigsawPuzzleXL = "reward_icon_jigsaw_xl";
inline constexpr auto ZerirarCastle = "reward_icon_zerirar_castle";
}

namespace CompactIcon {
inline constexpr auto ZuziruzUzazu = "compact_icon_zuziruz_uzazu";
inline constexpr auto SkyDash = "compact_icon_sky_dash";
inline constexpr auto MonthlyPass = "compact_icon_grand_ball";
inline constexpr auto JigsawPuzzle = "compact_icon_jigsaw";
inline constexpr auto ZerirarCastle = "compact_icon_zerirar_castle";
}

namespace TitleColor {
inline constexpr auto ZuziruzUzazu = "#f42f4b";
inline constexpr auto SkyDash = "#008aff";
inline constexpr auto MonthlyPass = "#873afb";
inline constexpr auto JigsawPuzzle = "#0ed892";
inline constexpr auto ZerirarCastle = "#3a64ff";
}
}
