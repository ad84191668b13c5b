#pragma once

// Keys of the values that the game keeps on the device outside the player record. What is stored under a key:
// flag             1 or 0
// count            a whole number
// unix-s, unix-ms  time since 1970; a float holds it to about two minutes only
// binary date      the text of a date's 64-bit binary form
// clock text       "yyyy-MM-dd HH:mm:ss"; day text "yyyy-MM-dd"; round-trip text ISO 8601, always UTC

namespace Constants::PlayerPrefsKeys {
inline constexpr auto EMAIL = "email";
inline constexpr auto AUTH_TOKEN = "authToken";
inline constexpr auto USER_ID = "userId";
inline constexpr auto USER_NAME = "userName";
inline constexpr auto PROFILE_URL = "profileUrl";
inline constexpr auto PUZZLE_DATA = "puzzleData";
inline constexpr auto CATEGORY_DATA = "categoryData";
inline constexpr auto ONGOING_PUZZLE_DATA = "ongoingPuzzleData";
inline constexpr auto COINS = "coins";
inline constexpr auto PLAYER_ID = "playerId";
inline constexpr auto PUZZLE_COMPLETE_COUNT = "puzzleCompleteCount";
// flag; written 1 once the first login answer has been handled; its absence marks a first launch
inline constexpr auto IS_FIRST_OPEN = "isFirstOpen";
// flag; set to 1 by account deletion, deleted when a login answer is received; 1 makes the next launch wait for the network
inline constexpr auto INTERNET_MANDATORY_ON_NEXT_LAUNCH = "internetMandatoryOnNextLaunch";
// flag; set to 1 by account deletion; the sign-in scene reads it to finish the deletion restart
inline constexpr auto IS_DELETE_ACCOUNT_REBOOT = "isDeleteAccountReboot";
inline constexpr auto SETTINGS = "settings";
inline constexpr auto NOTIFICATION_TOKEN = "notificationToken";
// integer: 1 notifications permitted, 0 refused; readers that must tell a player who was never asked read with default -1
inline constexpr auto NOTIFICATION_PERMISSION = "notificationPermission";
// unix-ms float of the first launch, written once; day counts since install are taken from it
inline constexpr auto FIRST_LAUNCH_TIMESTAMP = "firstLaunchTimestamp";
inline constexpr auto HAS_SENT_D1_RETAINED_EVENT = "hadSentD1RetainedEvent";    // flag; the day-1 retention event was sent
inline constexpr auto HAS_SENT_D14_RETAINED_EVENT = "hadSentD14RetainedEvent";  // flag; the day-14 retention event was sent
inline constexpr auto HAS_SENT_D30_RETAINED_EVENT = "hadSentD30RetainedEvent";  // flag; the day-30 retention event was sent
// flag; the event for a return on day 2 or 3 was sent
inline constexpr auto HAS_SENT_D2_D3_RETAINED_EVENT = "hadSentD2ToD3RetainedEvent";
inline constexpr auto HAS_SENT_D4_D7_RETAINED_EVENT = "hadSentD4ToD7RetainedEvent";      // flag; days 4 to 7
inline constexpr auto HAS_SENT_D8_D14_RETAINED_EVENT = "hadSentD8ToD14RetainedEvent";    // flag; days 8 to 14
inline constexpr auto HAS_SENT_D15_D21_RETAINED_EVENT = "hadSentD15ToD21RetainedEvent";  // flag; days 15 to 21
inline constexpr auto HAS_SENT_D22_D30_RETAINED_EVENT = "hadSentD22ToD30RetainedEvent";  // flag; days 22 to 30
// text "forced" or "optional", written when the player accepts an update prompt; read and deleted at the next start to report the
// update's outcome
inline constexpr auto CURRENT_APP_UPDATE_TYPE = "currentAppUpdateType";
// text: the app version at the time the update prompt was accepted
inline constexpr auto APP_VERSION_BEFORE_UPDATE = "appVersionBeforeUpdate";
// count: the config version of the last remote game-config document applied
inline constexpr auto REMOTE_CONFIG_VERSION = "remoteConfigVersion";
// count: coins held in the level-win wallet and not yet collected on the dashboard; 0 once collected
inline constexpr auto LEVEL_REWARD_COINS = "levelRewardCoins";
inline constexpr auto USER_LEVEL_RESULT_WINDOW = "userLevelResultWindow";
// flag; 1 after a won level until its star has been collected on the dashboard
inline constexpr auto IS_START_COLLECTED = "IsStarCollected";
inline constexpr auto LAST_LEVEL_WON_INDEX = "lastLevelWonIndex";          // count: index of the last level won
inline constexpr auto LAST_LEVEL_WON_RETRIES = "lastLevelWonRetries";      // count: attempts that the last won level took
inline constexpr auto LAST_LEVEL_RETRIES_COUNT = "lastLevelRetriesCount";  // count: retries of the last level played
// text: the names of the auto-open popups that were put off, joined with ", "
inline constexpr auto DELAYABLE_POPUPS = "delayablePopups";
// text: the app version under which experiments were last fetched; a different running version means that the app was updated
inline constexpr auto CURRENT_APP_VERSION = "currentAppVersion";
inline constexpr auto IS_CHEATS_ENABLED = "IsCheatsEnabled";
inline constexpr auto DAILY_BONUS_CHEAT_TIME = "DailyBonusCheatTime";
inline constexpr auto CLUSTERS = "clusters";
// flag; the first attribution-data failure was reported
inline constexpr auto IS_FIRST_CONVERSION_FAIL_EVENT = "isFirstConversionFailEvent";
inline constexpr auto IS_TINT_CARD_INTRODUCED = "IsTintCardIntroduced";
inline constexpr auto HAS_USER_SEEN_SB_MOTD = "HasUserSeenSBMOTD";  // flag; the introduction of the top bar's event was seen
inline constexpr auto IS_2X_INFINITE = "Is2xInfinite";              // flag; 1 while the timed 2x booster runs
// round-trip text of the last Vezav Orerez leaderboard fetch
inline constexpr auto VEZAV_OREREZ_LAST_FETCH_UTC = "vezavOrerezLastFetchUtc";
// flag; 1 while the timed windmill booster runs
inline constexpr auto IS_WINDMILL_BOOSTER_INFINITE = "IsWindmillBoosterInfinite";
inline constexpr auto BASE_APP_VERSION = "BaseAppVersion";  // text: the value of "baseAppVersion" in the last login answer
// text: the value of "signupDate" in the last login answer, as the server sends it
inline constexpr auto SIGN_UP_DATE = "SignupDate";
// day text of the game clock's local date at the last session start; a different date makes the next session the first of its day
inline constexpr auto LAST_SESSION_DATE = "LastSessionDate";
inline constexpr auto LAST_AD_SEEN_TIMESTAMP = "LastAdSeenTimeStamp";  // unix-s of the last interstitial ad shown
inline constexpr auto FCM_TOKEN = "FCMToken";                       // text: the push-messaging token last sent to the game server
inline constexpr auto CLAIM_LAPSER_PENDING = "claimLapserPending";  // flag; a returning-player gift waits to be claimed
// flag; this session qualified for the second returning-player gift
inline constexpr auto IS_LAPSER_V2_SESSION = "isLapsarV2Session";
inline constexpr auto PURCHASED_PRODUCT = "PurchasedProduct";
// integer: the number of the monthly-pass theme last applied, -1 when none; the splash screen shows that theme
inline constexpr auto MONLTY_PASS_THEME = "MonthlyPassTheme";
inline constexpr auto ENDLESS_TREASURES_THEME = "EndlessTreasuresTheme";
// count of notification-permission refusals; at 2 the game stops asking
inline constexpr auto NOTIF_PERMISSION_DENIAL = "NotifPermissionDenial";
// flag; written 1 when the sign-in scene starts a sign-in, sign-out or account switch and 0 when the sign-in there completes; a
// launch that finds 1 resumes it
inline constexpr auto IS_USER_IN_SIGN_IN_PROCESS = "IsUserInSignInProcess";
// flag; written 1 when a sign-in completes in the sign-in scene; the next splash start that finds 1 writes 0, resets the
// once-per-session entry popups of the elimination climb and the train race, and does not make the data fetch mandatory
inline constexpr auto IS_SESSION_RESTART = "IsSessionRestart";
// unix-ms float of the last failed store initialisation; re-initialisation waits from it
inline constexpr auto LAST_STORE_FETCH_FAIL_TIME = "LastStoreFetchFailTime";
inline constexpr auto IS_BUY_IN_USER = "IsBuyInUser";  // integer: the value of "isBuyInUser" in the last login answer
// flag; the first booster bought with coins was reported; the same text is the attribution event's name
inline constexpr auto BOOSTER_COIN_PURCHASE = "booster_coin_purchase";
// flag; the first lives bought with coins were reported; the same text is the event's name
inline constexpr auto LIVES_COIN_PURCHASE = "lives_coin_purchase";
// unix-s float: end of the monthly-pass auto-popup cooldown
inline constexpr auto MONTHLY_PASS_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME = "MonthlyPassAutoPopupCooldownEndTime";
// unix-s float: end of the sky-dash auto-popup cooldown
inline constexpr auto SKY_DASH_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME = "SkyDashAutoPopupCooldownEndTime";
// unix-s float: end of the jigsaw auto-popup cooldown
inline constexpr auto JIGSAW_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME = "JigsawAutoPopupCooldownEndTime";
// unix-s float: end of the endless-treasures auto-popup cooldown
inline constexpr auto ENDLESS_TREASURES_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME = "EndlessTreasuresAutoPopupCooldownEndTime";
// flag; the vozud-offer reminder was shown; cleared after a purchase
inline constexpr auto DID_SEE_DYNAMIC_OFFER_REMINDER = "did_see_dynamic_offer_reminder";
// flag; the no-ads reminder was shown; cleared after a purchase
inline constexpr auto DID_SEE_NO_ADS_REMINDER = "did_see_no_ads_reminder";
// flag; the vozud offer was shown once; also taken from "hasSeenDynamicVozudOffer" of a login answer
inline constexpr auto HAS_SEEN_DYNAMIC_VOZUD_OFFER = "has_seen_dynamic_vozud_offer";
// flag; the no-ads offer was shown once; also taken from "hasSeenNoAdsOffer" of a login answer
inline constexpr auto HAS_SEEN_NO_ADS_OFFER = "has_seen_no_ads_offer";
// flag; 1 when the snapshot of an unfinished level was written; 0 when the level ends or another starts
inline constexpr auto GAME_STATE_SAVE_SUCCESS = "game_state_save_success";
inline constexpr auto DAVI_LEVEL_SAVE_STATE = "davi_level_save_state";  // flag; the saved snapshot belongs to a dog-puzzle level
// count: the level whose layout the saved snapshot lies on: a main level's, a league round's or a dog puzzle's
inline constexpr auto SAVED_LAYOUT_LEVEL = "saved_layout_level";
// count: the device boot count when the clock was last set from server time
inline constexpr auto LAST_KNOWN_BOOT_COUNT = "lastKnownBootCount";
// text: decimal 64-bit device time since boot, in milliseconds, when the last known time was saved
inline constexpr auto LAST_KNOWN_ELAPSED_TIME = "lastKnownElapsedTime";
// clock text of the game clock's UTC time, saved only while the time is reliable
inline constexpr auto LAST_KNOWN_TIME = "lastKnownTime";
inline constexpr auto BONUS_BANK_COOLDOWN = "bonus_bank_cooldown";  // unix-s float: end of the bonus-bank popup cooldown
inline constexpr auto IS_HAPTICS_ON = "is_haptics_on";              // flag; haptics on; read with default 1
// text: JSON of the level play record of a level in progress, kept so that its end can be handed to live events after a resume
inline constexpr auto GAME_END_PROGRESS_FOR_SAVE_STATE = "game_end_progress_for_save_state";
inline constexpr auto TOKEN = "token";  // text: the login token sent in the "Authorization" header
// flag; the device-id migration call succeeded once
inline constexpr auto HAS_RUN_DEVICE_ID_MIGRATION = "has_run_device_id_migration";
inline constexpr auto IS_LIFE_APPLICABLE = "is_life_applicable";  // flag; the lives experiment's "enabled" value last fetched
// flag; show the new-content mark on the endless-treasures icon
inline constexpr auto SHOW_ENDLESS_TREASURES_JEWEL_ICON = "show_endless_treasures_jewel_icon";
inline constexpr auto SHOW_MOVIE_NIGHT_JEWEL_ICON = "show_movie_night_jewel_icon";  // flag; show it on the movie-night icon
// flag; show it on the stamp-collection icon
inline constexpr auto SHOW_STAMP_COLLECTION_JEWEL_ICON = "show_stamp_collection_jewel_icon";
// flag; the nudge-to-save popup was shown for the current level; 0 after a level win
inline constexpr auto SEEN_NUDGE_TO_SAVE_FOR_THIS_LEVEL = "seen_nudge_to_save_for_this_level";
inline constexpr auto SEEN_ATT_POPUP = "seen_att_popup";  // flag; the tracking-permission prompt was shown
inline constexpr auto HAS_USER_DENIED_PN = "hasUserDeniedNotificationPermission";
// text: a user id not yet registered with the A/B-test service; deleted after a successful retry
inline constexpr auto PENDING_SET_UID = "pendingSetUId";
// clock text (UTC) of the last caching of leaderboard profile images
inline constexpr auto GLOBALLEADERBOARD_PROFILE_IMAGE_CACHE_TIMESTAMP = "globalleaderboard_profile_image_cache_timestamp";
// unix-s of the last global-leaderboard fetch
inline constexpr auto GLOBAL_LEADERBOARD_LAST_FETCH_UTC = "global_leaderboard_last_fetch_utc";
// flag; the first qualification for the global leaderboard was reported
inline constexpr auto GLB_FIRST_TIME_QUALIFIED_KEY = "glb_first_time_qualified";
// count: the dog-puzzle levels played today when the pre-level popup was last shown; 0 resets it
inline constexpr auto DAVI_PRE_LEVEL_POPUP_LAST_SHOWN_LEVEL = "DaviPreLevelPopupLastShownLevel";
inline constexpr auto W2E_MEMORY_PRESSURE_ENABLED = "W2EMemoryPressureEnabled";

namespace BOOSTERS {
// flag; the timed lucky-dice booster has been used up once
inline constexpr auto HAS_USER_PLAYED_DICE_BOOSTER_WITH_TIMER = "hasUserPlayedDiceBoosterWithTimer";
// flag; the timed lucky-dice gift popup was shown
inline constexpr auto HAS_USER_SEEN_DICE_BOOSTER_POPUP = "hasUserSeenDiceBoosterPopup";
// flag; the timed slicer (remove-cards) booster has been used up once
inline constexpr auto HAS_USER_PLAYED_REMOVE_CARDS_BOOSTER_WITH_TIMER = "hasUserPlayedRemoveCardsBoosterWithTimer";
// flag; the slicer gift popup was shown
inline constexpr auto HAS_USER_SEEN_REMOVE_CARDS_BOOSTER_POPUP = "hasUserSeenRemoveCardsBoosterPopup";
// flag; the timed windmill booster has been used up once
inline constexpr auto HAS_USER_PLAYED_WINDMILL_BOOSTER_WITH_TIMER = "hasUserPlayedWindmillBoosterWithTimer";
inline constexpr auto HAS_USER_SEEN_WINDMILL_BOOSTER_POPUP = "hasUserSeenWindmillBoosterPopup";
// flag; written 1 when a server record is restored
inline constexpr auto HAS_USER_SEEN_DICE_UNLOCK_POPUP = "hasUserSeenDiceUnlockPopup";
// flag; written 1 when a server record is restored
inline constexpr auto HAS_USER_SEEN_REMOVE_CARDS_UNLOCK_POPUP = "hasUserSeenRemoveCardsUnlockPopup";
// flag; written 1 when a server record is restored
inline constexpr auto HAS_USER_SEEN_WINDMILL_UNLOCK_POPUP = "hasUserSeenWindmillUnlockPopup";
}

namespace KENNEL {
// flag; the crate-drop animation of the dog companion was played
inline constexpr auto CRATE_DROP_ANIMATION = "createDropAnimation";
inline constexpr auto UNLOCKED_CRATE = "unlockedCrate";      // flag; the crate was opened
inline constexpr auto UNLOCKED_KENNEL = "unlockedKennel";    // flag; the kennel was unlocked
inline constexpr auto UNLOCKED_HARVEST = "unlockedHarvest";  // flag; the coin harvest (feed-me) was unlocked
// flag; 1 after a level win until the crate progress animation has been shown
inline constexpr auto SHOULD_SHOW_USER_LEVEL_PROGRESS = "kennelShouldShowUserLevelProgress";
inline constexpr auto IS_CRATE_ICON_SHOWN = "isCrateIconShown";  // flag; the locked crate icon was shown once
}

namespace NOTIFICATION {
inline constexpr auto HAS_SET_DOG_REVEAL = "hasSetDogReveal";
}

namespace Leaderboard {
// binary date of the last vozud-challenge leaderboard expansion
inline constexpr auto PREVIOUS_EXPANSION_TIME = "LeaderboardPreviousExpansionTime";
// binary date of the last vozud-challenge leaderboard fetch
inline constexpr auto PREVIOUS_FETCH_TIME = "LeaderboardPreviousFetchTime";
// count: the player's total trophies at the last online leaderboard update; read with the current total as default
inline constexpr auto LAST_ONLINE_TROPHY = "LeaderboardLastOnlineTrophy";
}
}

namespace Constants::PlayerPrefsValues {
inline constexpr int TRUE = 1;
inline constexpr int FALSE = 0;
}
