/*
 * Holds the fixed identifiers for scenes, screens, popups and localization tables, along with the
 * wording of a few popups. Scene names, tags, popup paths and screen names are separate sets of
 * texts, and one screen may have a different spelling in each, so a value from one set cannot
 * stand in for a value from another.
 */
#pragma once

// Scenes, the tags by which screens are told apart, and popups by path or with fixed texts.

namespace Constants::SceneName {
inline constexpr auto DASHBOARD = "Dashboard";
inline constexpr auto ZOVORAZI = "ZovOrazi";
inline constexpr auto SIGN_IN = "SignInScene";
inline constexpr auto SPLASH = "SplashScreen";
inline constexpr auto AD_SCENE = "AdScene";
}

namespace Constants::Tags {
// The tag of the failed sign-in popup differs from its ScreenName, "sign_in_failed", in
// Popup::SignInFailed. A comparison between the two never matches.
inline constexpr auto SIGN_IN_FAILED = "SignInFailed";
inline constexpr auto STORE_INIT_FAILED = "StoreInitFailed";
inline constexpr auto MONTHLY_PASS = "MonthlyPass";
inline constexpr auto ENDLESS_TREASURES = "EndlessTreasures";
inline constexpr auto MOVIE_NIGHT = "MovieNight";
// Begins with the whole text of MOVIE_NIGHT, so tags must be compared in full; a prefix test for
// "MovieNight" would also accept this one.
inline constexpr auto MOVIE_NIGHT_EVENT_END = "MovieNightEventEnded";
inline constexpr auto PROFILE_STATS = "ProfileStats";
inline constexpr auto NUDGE_TO_SAVE = "NudgeToSave";
inline constexpr auto FBSuccess = "FBSuccess";
inline constexpr auto EDIT_PROFILE = "EditProfile";
inline constexpr auto SKYDASH = "SkyDash";
inline constexpr auto JIGSAW = "Jigsaw";
inline constexpr auto STAMP_COLLECTION_LOBBY = "StampCollectionLobby";
inline constexpr auto STAMP_PACK_DETAILS = "StampPackDetails";
inline constexpr auto GLOBAL_LEADERBOARD = "GlobalLeaderboard";
inline constexpr auto LIFETIME_NO_ADS = "LifetimeNoAds";
inline constexpr auto TIMED_NO_ADS_OFFER = "TimedNoAdsOffer";
inline constexpr auto STARTER_PACK = "StarterPack";
inline constexpr auto DAVI_HOW_TO_PLAY = "DaviHowToPlay";
inline constexpr auto VEZAV_OREREZ = "VezavOrerez";
inline constexpr auto TRAIN_RACE_HOW_TO_PLAY = "TrainRaceHowToPlay";
inline constexpr auto TRAIN_RACE_START = "TrainRaceStart";
inline constexpr auto TRAIN_RACE_COOLDOWN = "TrainRaceCooldown";
}

// Popups that are loaded when they are first shown
namespace Constants::LazyPopupPaths {
inline constexpr auto PROFILE_STATS_POPUP = "Popups/ProfileStatsPopup";
// Has no "Popup" at its end, unlike the other paths here, so a path cannot be put together from a
// screen name and a fixed suffix.
inline constexpr auto SETTINGS = "Popups/Settings";
inline constexpr auto NO_LIVES_POPUP = "Popups/NoLivesPopup";
// A variant of NO_LIVES_POPUP with a path of its own; whoever shows the popup has to choose
// between the two.
inline constexpr auto NO_LIVES_POPUP_ZOVORAZI = "Popups/NoLivesPopupZovOrazi";
}

namespace Constants::Popup {
namespace SignInFailed {
inline constexpr auto HeaderText = "Sign-in failed";
// The "\n" is a real line break inside the text, so the label showing it needs room for two lines.
inline constexpr auto DescriptionText = "Vozud Entry Halted: Sign-In Failed!\nPlease Try Again";
inline constexpr auto ScreenName = "sign_in_failed";
}

namespace SignOutFailed {
inline constexpr auto HeaderText = "Signout failed";
inline constexpr auto DescriptionText = "Vozud Exit halted. Sign out failed. Please try again.";
inline constexpr auto ScreenName = "sign_out_failed";
}

namespace NoAdsAvailable {
inline constexpr auto HeaderText = "No Ads";
// This popup has a title besides its header, and no ScreenName, so code handling these popups
// alike cannot count on the same fields in each.
inline constexpr auto TitleText = "No Ads Available";
inline constexpr auto DescriptionText = "Try again later!";
}

namespace StampCollectionEntryRewards {
inline constexpr auto TitleText = "New Collection Started!";
inline constexpr auto DescriptionText = "Here is your first stamp envelope to\nget started!";
}
}

namespace Constants::LocalizationTableNames {
// These name whole tables, not entries within them; an entry needs its own key as well.
inline constexpr auto AREA_NAME = "area_name";
inline constexpr auto BTN = "btn";
inline constexpr auto FTUE = "ftue";
inline constexpr auto POPUP = "popup";
inline constexpr auto PURCHASE = "purchase";
inline constexpr auto SCREEN_TEXT = "screen_text";
inline constexpr auto STORE = "store";
inline constexpr auto TEXT = "text";
inline constexpr auto UPGRADE_TASK = "upgrade_task";
inline constexpr auto NOTIFICATIONS = "notifications";
inline constexpr auto BADGES = "badges";
}
