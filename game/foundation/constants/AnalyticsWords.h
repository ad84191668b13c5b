/*
 * Gathers the words for analytics events as constants, with a nested namespace for each subject.
 * Code picks a word and passes it on as a parameter, as TimeManager does when it logs how the
 * clock was set. A word in a nested namespace hides the outer one of the same name, and several
 * values occur in more than one place, so a change to one constant doesn't reach its doubles. The
 * text constants are plain character pointers: compare them as std::string, since == between two
 * pointers compares addresses.
 */
#pragma once

#include <map>
#include <string>

// Words that the parameters of events (kingdom, phylum, class, order, family) are made of. The analytics service receives
// them as they are: odd spellings stay.

namespace Constants::AnalyticsConstants {
inline constexpr auto CURRENCY = "currency";
// Here the word is the parameter's own name. LossOffer::KINGDOM and LossOffer::CLASS are values
// instead, and inside that namespace they hide these two.
inline constexpr auto KINGDOM = "kingdom";
inline constexpr auto PHYLUM = "phylum";
inline constexpr auto ORDER = "order";
inline constexpr auto CLASS = "class";
inline constexpr auto FAMILY = "family";
inline constexpr auto VALUE = "value";
// The plain "value" is also the beginning of "value2" and "value3", so a parameter has to be
// matched by its whole name.
inline constexpr auto VALUE2 = "value2";
inline constexpr auto VALUE3 = "value3";
inline constexpr auto TOTAL_VALUE = "total_value";
inline constexpr auto POPUP_LOAD_PERF = "popup_load_perf";
inline constexpr auto SPLASH_TIMING = "splash_timing";
inline constexpr auto TRANSACTION = "transaction";
// Mixed case in both name and value, unlike its neighbours. Text comparison respects case, so
// "uid" would not match.
inline constexpr auto UId = "uId";
inline constexpr auto START = "start";
inline constexpr auto END = "end";
// Home::BUTTON_CLICKED holds the same text under another name, so reports can't tell the two
// constants apart.
inline constexpr auto BUTTON_CLICK = "button_click";
inline constexpr auto TOGGLE = "toggle";
inline constexpr auto AUTO = "auto";
inline constexpr auto MANUAL = "manual";
inline constexpr auto LAST_CHANCE = "last_chance";
inline constexpr auto AD_REQUESTED = "ad_requested";
// Home has its own LOCKED and UNLOCKED with the same texts. Changing one pair alone would split
// the reports into two spellings.
inline constexpr auto LOCKED = "locked";
inline constexpr auto UNLOCKED = "unlocked";
inline constexpr auto AUTO_LEVEL_START = "auto_level_start";
inline constexpr auto DASHBOARD_SKIP = "dashboard_skip";
inline constexpr auto TRIGGERED = "triggered";
inline constexpr auto AVAILABLE_RAM = "available_ram";
// The brackets and capitals belong to the value, so a search for this tag has to include them.
inline constexpr auto INIT_AD_CACHE_LOG_TAG = "[InitAdCache]";
inline constexpr auto AD_REWARD_GRANTED = "ad_reward_granted";
// The counterpart is Game::LEVEL_LOSE, in a nested namespace.
inline constexpr auto LEVEL_WIN = "level_win";
inline constexpr auto SESSION_START = "session_start";
inline constexpr auto UPDATE = "update";
inline constexpr auto EXPANSION = "expansion";
inline constexpr auto NO_INTERNET = "no_internet";
inline constexpr auto NO_ADS = "no_ads";
inline constexpr auto TRY_AGAIN = "try_again";
inline constexpr auto APPEAR = "appear";
inline constexpr auto DISAPPEAR = "disappear";
inline constexpr auto LEAVES = "leaves";
inline constexpr auto ENABLE = "enable";
// The value is "app_flyer", without the s. The event names in AdNetworks.h spell it "appsflyer",
// so a search for one doesn't find the other.
inline constexpr auto APPSFLYER = "app_flyer";
// TimeManager writes the literal "none" when a server answer can't be read and the clock already
// runs. A change here wouldn't reach it.
inline constexpr auto NONE = "none";
inline constexpr auto WIFI = "wifi";
inline constexpr auto MOBILE_DATA = "mobile_data";
// Also the beginning of "offline_cache", so a filter by prefix would count both.
inline constexpr auto OFFLINE = "offline";
inline constexpr auto OFFLINE_CACHE = "offline_cache";
inline constexpr auto NEW_CONTENT = "new_content";
inline constexpr auto VOZUD_CHALLENGE = "vozud_challenge";
inline constexpr auto VEZAV_OREREZ = "vezav_orerez";
// An integer, like the one below, while the words around them are texts. Where a text is expected
// it needs std::to_string.
inline constexpr auto STORE_SCREEN_1 = 1;
inline constexpr auto STORE_SCREEN_2 = 2;
inline constexpr auto ZERIRAR_CASTLE = "zerirar_castle";
inline constexpr auto PUZZLE_SET = "puzzle_set";
inline constexpr auto FRAME = "frame";
inline constexpr auto CAMPAIGN = "campaign";
inline constexpr auto OBTAIN = "obtain";
inline constexpr auto BACKEND = "backend";
inline constexpr auto CHECK = "check";
inline constexpr auto RESULT = "result";
inline constexpr auto START_MOTD = "start_motd";
inline constexpr auto END_MOTD = "end_motd";
inline constexpr auto LAUNCH = "launch";
// TimeManager logs this as the kingdom when its caller asks for an entry. The phylum beside it
// names the source of the time.
inline constexpr auto ADJUSTMENT = "adjustment";
// As a source, it means that the server's text could be read and the clock was set by it.
inline constexpr auto SERVER_TIME = "server_time";
inline constexpr auto RESUME = "resume";
// As a source, it means that the clock was set to the last known time plus the device's uptime
// since then, which requires that the device wasn't restarted.
inline constexpr auto ELAPSED_TIME = "elapsed_time";
// As a source, it stands for the last resort, where the clock goes by the device alone.
inline constexpr auto CLIENT_TIME = "client_time";
// The spelling is the same in name and value. TimeManager sends it as the kingdom, with EVENT_HIDE
// as the phylum, each time it hides the live events.
inline constexpr auto ANAMOLY = "anamoly";
inline constexpr auto EVENT_HIDE = "event_hide";
inline constexpr auto WALLET = "wallet";
inline constexpr auto ITEM_SCALE_DOWN = "item_scale_down";
// LoginType::GOOGLE is "google_plus" instead, so the namespace decides which text is sent.
inline constexpr auto GOOGLE = "google";
inline constexpr auto FACEBOOK = "facebook";
inline constexpr auto STARTED = "started";
// Home::SUCCESSFUL is "successful", a different value. A report on outcomes has to know both.
inline constexpr auto SUCCESS = "success";
inline constexpr auto FAILED = "failed";
inline constexpr auto NOT_STARTED = "not_started";
inline constexpr auto HOW_TO_PLAY = "how_to_play";
inline constexpr auto APPLE = "apple";
// This value and the next are two-letter short forms. A search for the full names finds nothing in
// the reports.
inline constexpr auto GRAND_COLLECTION = "gc";
inline constexpr auto BASE_COLLECTION = "bc";
inline constexpr auto ENVELOPE_VIEW = "envelope_view";
inline constexpr auto OPEN_ENVELOPE = "open_envelope";
// Home::COLLECTION repeats this text, and inside Home the plain name means that one.
inline constexpr auto COLLECTION = "collection";
inline constexpr auto DROP_RATE_PROBABILITY = "drop_rate_probability";
inline constexpr auto AUTO_GRANT = "auto_grant";
// Not the same value as TOOLTIP further down, which is "tooltip" without the underscore. The two
// can't be exchanged.
inline constexpr auto TOOL_TIP = "tool_tip";
inline constexpr auto TAP = "tap";
inline constexpr auto CTA = "cta";
inline constexpr auto SCREEN = "screen";
inline constexpr auto JIGSAW_SCREEN = "jigsaw_screen";
inline constexpr auto ALBUM_SCREEN = "album_screen";
inline constexpr auto ALBUM = "album";
inline constexpr auto THEME = "theme";
inline constexpr auto NAVIGATE = "navigate";
inline constexpr auto VIEW_PROFILE = "view_profile";
inline constexpr auto ENTERED = "entered";
inline constexpr auto RANK_UP = "rank_up";
inline constexpr auto DATA = "data";
inline constexpr auto ONLINE = "online";
inline constexpr auto PROFILE_IMAGES = "profile_images";
inline constexpr auto NO_ADS_TOGGLE = "no_ads_toggle";
inline constexpr auto LIFETIME_NO_ADS = "lifetime_no_ads";
inline constexpr auto POPUP = "popup";
inline constexpr auto TIMED_BENEFIT = "timed_benefit";
inline constexpr auto LIFETIME_BENEFIT = "lifetime_benefit";
// The bare word, while TIMED_BENEFIT and TIMED_OFFER carry it as a prefix. PreBooster::TIMED
// repeats it.
inline constexpr auto TIMED = "timed";
inline constexpr auto LIFETIME = "lifetime";
// A text, not a truth value: even OFF is a non-null pointer and would count as true in a
// condition.
inline constexpr auto ON = "on";
inline constexpr auto OFF = "off";
inline constexpr auto TOOLTIP = "tooltip";
inline constexpr auto TIMED_OFFER = "timed_offer";
inline constexpr auto REQUESTED = "requested";
inline constexpr auto CREATED = "created";
inline constexpr auto PERMISSION = "permission";
inline constexpr auto ALLOWED = "allowed";
inline constexpr auto DENIED = "denied";
inline constexpr auto ZUZIRUZ_UZAZU = "zuziruz_uzazu";
// Home::SKYDASH is "skydash", without the underscore, so there are two values in use under nearly
// the same name.
inline constexpr auto SKY_DASH = "sky_dash";
inline constexpr auto GRAND_BALL = "grand_ball";
inline constexpr auto JIGSAW_PUZZLE = "jigsaw_puzzle";
// Begins with an underscore because it is a suffix: "sky_dash" with it becomes "sky_dash_xl". Two
// character pointers can't be added, so one side has to be a std::string. Home's XL words put
// "xl_" in front instead.
inline constexpr auto XL_SUFFIX = "_xl";

namespace Home {
// Singular here and in Game, while Rewards::COINS is "coins".
inline constexpr auto COIN = "coin";
inline constexpr auto EVENT_PROGRESS = "event_progress";
inline constexpr auto MILESTONE_MOVE = "milestone_move";
inline constexpr auto PUZZLE_ALBUM = "puzzle_album";
inline constexpr auto MILESTONE_COMPLETE = "milestone_complete";
inline constexpr auto MILESTONE_DROP = "milestone_drop";
inline constexpr auto IS_NEW_PLAYER_FLAG = "is_new_player_flag";
inline constexpr auto LEVEL_DIFFICULTY_INCREMENT = "level_difficulty_increment";
inline constexpr auto UPGRADE_LIST = "upgrade_list";
// Inside Home this is a word; the namespace Settings differs from it only by case.
inline constexpr auto SETTINGS = "settings";
inline constexpr auto AREA_GALLERY = "area_gallery";
// ScreenName::STORE and LossOffer::REJECTED_STORE say "store" instead of "shop".
inline constexpr auto SHOP = "shop";
inline constexpr auto PURCHASE_LOADING = "purchase_loading";
inline constexpr auto PURCHASE_SUCCESSFUL = "purchase_successful";
inline constexpr auto PURCHASE_FAILED = "purchase_failed";
inline constexpr auto MORE_OFFERS = "more_offers";
inline constexpr auto SEASON_PASS = "season_pass";
inline constexpr auto SEASON_PASS_REWARD = "season_pass_reward";
// The large variant is written out here with "xl_" in front, so adding XL_SUFFIX to the plain word
// gives a different text.
inline constexpr auto XL_SEASON_PASS_REWARD = "xl_season_pass_reward";
inline constexpr auto PREMIUM = "premium";
inline constexpr auto ACTIVATE = "activate";
inline constexpr auto EVENT_END = "event_end";
inline constexpr auto EVENT_START = "event_start";
// Begins with the text of UNCLAIMED below, so only an exact match keeps them apart.
inline constexpr auto UNCLAIMED_REWARDS = "unclaimed_rewards";
inline constexpr auto UNCLAIMED = "unclaimed";
inline constexpr auto BONUS_BANK = "bonus_bank";
inline constexpr auto UNLOCK = "unlock";
inline constexpr auto PRE_PURCHASE = "pre_purchase";
inline constexpr auto INFO = "info";
inline constexpr auto LIFE = "life";
inline constexpr auto LIVES = "lives";
inline constexpr auto LIFE_INFO = "life_info";
inline constexpr auto ENDLESS_TREASURE = "endless_treasure";
inline constexpr auto MOVIE_NIGHT = "movie_night";
inline constexpr auto PROFILE = "profile";
inline constexpr auto WEEKLY_WINS_TOOLTIP = "weekly_wins_tooltip";
inline constexpr auto EDIT_PROFILE = "edit_profile";
inline constexpr auto CHANGE_NAME = "change_name";
inline constexpr auto CHANGE_AVATAR = "change_avatar";
// GetSocialIdType returns this word, or the next one for frames. Its third answer,
// "name_selected", has no constant here and stands as a literal in the source file.
inline constexpr auto AVATAR_SELECTED = "avatar_selected";
inline constexpr auto FRAME_SELECTED = "frame_selected";
inline constexpr auto SAVE_PROFILE = "save_profile";
inline constexpr auto FB_PROFILE = "fb_profile";
inline constexpr auto BACK_BUTTON = "back_button";
inline constexpr auto QUIT_EDITING = "quit_editing";
inline constexpr auto FB_CONNECT = "fb_connect";
inline constexpr auto USE_AVATAR = "use_avatar";
inline constexpr auto PROFILE_NAME_CONTINUE = "profile_name_continue";
inline constexpr auto DASHBOARD = "dashboard";
inline constexpr auto TOOLTIP_VIEWED = "tooltip_viewed";
inline constexpr auto SAVE = "save";
inline constexpr auto AVATAR = "avatar";
// The same text as the outer FRAME, which it hides inside Home. Code that opens both namespaces
// with using directives gets an ambiguous name and won't compile, even though the values agree.
inline constexpr auto FRAME = "frame";
inline constexpr auto BADGE = "badge";
inline constexpr auto LOCKED = "locked";
inline constexpr auto UNLOCKED = "unlocked";
inline constexpr auto VIP_TIER = "vip_tier";
inline constexpr auto REWARD = "reward";
inline constexpr auto START = "start";
inline constexpr auto START_LEVEL = "start_level";
inline constexpr auto START_DAVI_LEVEL = "start_davi_level";
inline constexpr auto VIP_PASS = "vip_pass";
inline constexpr auto XL_VIP_PASS = "xl_vip_pass";
inline constexpr auto SPIN = "spin";
inline constexpr auto FEED_ME = "feed_me";
inline constexpr auto PLAY_BUTTON = "play_button";
inline constexpr auto CONTINUE = "continue";
inline constexpr auto STAR = "star";
inline constexpr auto UPGRADE_COMPLETE = "upgrade_complete";
inline constexpr auto UPGRADE_INCOMPLETE = "upgrade_incomplete";
inline constexpr auto COLLECT = "collect";
inline constexpr auto CHEST = "chest";
inline constexpr auto ADHOC = "adhoc";
inline constexpr auto RATE_US = "rate_us";
inline constexpr auto REDIRECTED = "redirected";
inline constexpr auto CLOSED = "closed";
inline constexpr auto BOOSTER_INFO = "booster_info";
inline constexpr auto DAILY_BONUS = "daily_bonus";
inline constexpr auto LAPSER_GIFT = "lapser_gift";
inline constexpr auto LAPSER_SILENT_GRANT = "lapser_silent_grant";
inline constexpr auto BACKEND_GIFT = "backend_gift";
inline constexpr auto BOOSTER_PURCHASE = "booster_purchase";
inline constexpr auto LIFE_PURCHASE = "life_purchase";
inline constexpr auto AREA_COMPLETE = "area_complete";
inline constexpr auto PURCHASE = "purchase";
inline constexpr auto SUCCESSFUL = "successful";
inline constexpr auto FAILED = "failed";
// The words change places: the value is "profile_fetch_failed", so it doesn't begin with "failed"
// as the constant's name suggests.
inline constexpr auto FAILED_PROFILE_FETCH = "profile_fetch_failed";
inline constexpr auto CANCELLED = "cancelled";
inline constexpr auto INITIATED = "initiated";
inline constexpr auto LEVEL_PREP = "level_prep";
inline constexpr auto DAILY_PUZZLE_LEVEL_PREP = "daily_puzzle_level_prep";
// Spelled with "tool_tip", whereas WEEKLY_WINS_TOOLTIP and TOOLTIP_VIEWED use "tooltip".
inline constexpr auto BOOSTER_TOOL_TIP = "booster_tool_tip";
inline constexpr auto BOOSTER_RECOMMENDATION = "booster_recommendation";
inline constexpr auto BOOSTER = "booster";
inline constexpr auto APPLY_BOOSTER = "apply_booster";
inline constexpr auto JEWEL_NOTIFICATION = "jewel_notification";
inline constexpr auto CRATE_UNLOCK = "crate_unlock";
inline constexpr auto BONE_DREAM = "bone_dream";
inline constexpr auto DOG_ARRIVAL = "dog_arrival";
inline constexpr auto KENNEL = "kennel";
inline constexpr auto DAVI_KENNEL = "davi_kennel";
inline constexpr auto DAVI_INTERACTION = "davi_interaction";
// Other words here start with this text, such as "daily_puzzle_level_prep" and
// "daily_puzzle_intro". A filter by prefix would take them in as well.
inline constexpr auto DAILY_PUZZLE = "daily_puzzle";
inline constexpr auto DAILY_PUZZLE_FTUE = "daily_puzzle_ftue";
inline constexpr auto DAILY_PUZZLE_INTRO = "daily_puzzle_intro";
inline constexpr auto CRATE = "crate";
inline constexpr auto FREE_SPIN = "free_spin";
inline constexpr auto CLAIM = "claim";
inline constexpr auto CRATE_PROGRESS = "crate_progress";
inline constexpr auto QUEST = "quest";
inline constexpr auto HOME = "home";
inline constexpr auto PLAY = "play";
inline constexpr auto GAME_REWARD = "game_reward";
inline constexpr auto LOW_WALLET_REWARD = "low_wallet_reward";
inline constexpr auto BUY_NOW = "buy_now";
inline constexpr auto TERMS_AND_CONDITIONS = "terms_and_conditions";
inline constexpr auto PRIVACY_POLICY = "privacy_policy";
inline constexpr auto ACCOUNT_DELETION = "account_deletion";
inline constexpr auto AD_PRIVACY_OPTIONS = "ad_privacy_options";
// The value is one word, "signup", although the constant has an underscore; "signout" below is the
// same.
inline constexpr auto SIGN_UP = "signup";
inline constexpr auto SIGN_OUT = "signout";
inline constexpr auto PLAYER = "player";
inline constexpr auto SERVER = "server";
inline constexpr auto DOOBER_COLLECTED = "doober_collected";
inline constexpr auto EVENT_MILESTONE = "event_milestone";
inline constexpr auto EVENT_COMPLETION = "event_completion";
inline constexpr auto EVENT_ENTRY = "event_entry";
inline constexpr auto EVENT = "event";
inline constexpr auto LEVEL = "level";
inline constexpr auto EVENT_INTRO = "event_intro";
inline constexpr auto TRIGGER = "trigger";
inline constexpr auto POSITION_UPDATE = "position_update";
inline constexpr auto TIME_COMPLETE = "time_complete";
inline constexpr auto ALL_MILESTONE_COMPLETE = "all_milestone_complete";
inline constexpr auto SUBMIT_FEEDBACK = "submit_feedback";
inline constexpr auto INFORMATION = "information";
inline constexpr auto MILESTONE = "milestone";
inline constexpr auto KNOW_MORE = "know_more";
inline constexpr auto EARN = "earn";
// A C++ name can't begin with a digit, so the value "2x" needs another name. PreBooster::x2 is
// "x2", with the characters the other way round.
inline constexpr auto TWO_X = "2x";
inline constexpr auto REGULAR = "regular";
// Other parts name changes to a streak differently: Ftue has "streak_reset", Game has
// "streak_loss" and "streak_increase".
inline constexpr auto STREAK_BREAK = "streak_break";
inline constexpr auto PROFILE_ICON = "profile_icon";
inline constexpr auto GIFT_ICON = "gift_icon";
inline constexpr auto PROFILE_EDIT_ICON = "profile_edit_icon";
inline constexpr auto PROFILE_NAME_SAVE = "profile_name_save";
inline constexpr auto PROFANITY_FILTER = "profanity_filter";
inline constexpr auto IMAGE = "image";
inline constexpr auto NAME = "name";
inline constexpr auto DISABLED = "disabled";
inline constexpr auto VOZUD_OFFER = "vozud_offer";
inline constexpr auto TIMED_NO_ADS_OFFER = "timed_no_ads_offer";
inline constexpr auto NO_ADS_OFFER = "no_ads_offer";
inline constexpr auto PAYER = "payer";
inline constexpr auto NON_PAYER = "non_payer";
inline constexpr auto TIMED_OFFER_ACTIVATED = "timed_offer_activated";
inline constexpr auto TIMED_OFFER_START = "timed_offer_start";
inline constexpr auto TIMED_OFFER_END = "timed_offer_end";
// Notification::PUSH is "push", so the two don't match as texts, while LOCAL is the same in both
// places.
inline constexpr auto PUSHED = "pushed";
inline constexpr auto LOCAL = "local";
inline constexpr auto PRICE_UPDATED = "price_updated";
inline constexpr auto WILD_RUSH_REWARD = "wild_rush_reward";
inline constexpr auto WILD_RUSH = "wild_rush";
inline constexpr auto REWARD_POUCH = "reward_pouch";
// These two shorten the direction to "dec" and "inc"; the outer RANK_UP is a separate value for a
// rise.
inline constexpr auto RANK_DEC = "rank_dec";
inline constexpr auto RANK_INC = "rank_inc";
inline constexpr auto SKYDASH = "skydash";
// The value is "button_click", without the final "ed" of the name. It equals the outer
// BUTTON_CLICK.
inline constexpr auto BUTTON_CLICKED = "button_click";
inline constexpr auto NUDGE_TO_SAVE = "nudge_to_save";
inline constexpr auto PUZZLES = "puzzles";
// Game::WATCH_AD is "watch_ad", a different text from this one.
inline constexpr auto WATCH_VIDEO = "watch_video";
inline constexpr auto GRAND_REWARD = "grand_reward";
inline constexpr auto COLLECTION = "collection";
inline constexpr auto SUB_COLLECTION = "sub_collection";
inline constexpr auto HUD_BUTTON = "hud_button";
inline constexpr auto I_BUTTON = "i_button";
inline constexpr auto EXCHANGE_TREASURE = "exchange_treasure";
inline constexpr auto EXCHANGE_TREASURE_REWARDS = "exchange_treasure_rewards";
inline constexpr auto STAMP_CLICK = "stamp_click";
// The plain word begins four others in this group, from "stamp_click" to "stamp_redeemed", so
// match it whole.
inline constexpr auto STAMP = "stamp";
inline constexpr auto STAMP_STAR = "stamp_star";
inline constexpr auto STAR_REDEEMED = "star_redeemed";
inline constexpr auto STAMP_REDEEMED = "stamp_redeemed";
inline constexpr auto BADGE_GRANTED = "badge_granted";
inline constexpr auto AUTO_GRANT_STAR = "auto_grant_star";
inline constexpr auto GLOBAL_LEADERBOARD = "global_leaderboard";

// Which part of the profile an item id belongs to: "avatar_selected", "frame_selected" or "name_selected"
std::string GetSocialIdType(const std::string& id);
}

namespace LossOffer {
// Kingdom and class carry the same text. Within this namespace both names hide the outer ones,
// which are the parameter names "kingdom" and "class".
inline constexpr auto KINGDOM = "loss_offer";
inline constexpr auto CLASS = "loss_offer";
// The constants below carry SUPPRESSED_ or REJECTED_ in their names but not in their values.
// "disabled" or "quit" alone doesn't show which group it belongs to, so the phylum has to be sent
// with it.
inline constexpr auto PHYLUM_SUPPRESSED = "suppressed";
inline constexpr auto PHYLUM_REJECTED = "rejected";
inline constexpr auto SUPPRESSED_PURCHASE_COOLDOWN = "purchase_cooldown";
inline constexpr auto SUPPRESSED_REJECTION_COOLDOWN = "rejection_cooldown";
inline constexpr auto SUPPRESSED_CONTROL = "control";
inline constexpr auto SUPPRESSED_DISABLED = "disabled";
inline constexpr auto SUPPRESSED_STORE_NOT_READY = "store_not_ready";
inline constexpr auto REJECTED_DISMISSED = "dismissed";
// Written "playon" in one piece here and in the next word, while Game::PLAY_ON is "play_on".
inline constexpr auto REJECTED_INVENTORY_PLAYON = "inventory_playon";
inline constexpr auto REJECTED_COIN_PLAYON = "coin_playon";
inline constexpr auto REJECTED_WATCH_AD = "watch_ad";
inline constexpr auto REJECTED_QUIT = "quit";
// Here the store is the word for a rejection; "store_not_ready" above is one for a suppression.
inline constexpr auto REJECTED_STORE = "store";
}

namespace VozudChallengeV3 {
inline constexpr auto CONSTRUCTED = "constructed";
inline constexpr auto PLAYER_POOL = "player_pool";
inline constexpr auto BACKFILL_USED = "backfill_used";
inline constexpr auto BOT_STEP1 = "bot_step1";
// Stands between "bot_step1" and "bot_step3". There is no "bot_step2" among these words, so a
// report must not build the names by counting.
inline constexpr auto BOT_ONLINE = "bot_online";
inline constexpr auto BOT_STEP3 = "bot_step3";
inline constexpr auto BOT_BACKFILL = "bot_backfill";
inline constexpr auto ENDED = "ended";
inline constexpr auto ELIGIBLE = "eligible";
inline constexpr auto INELIGIBLE = "ineligible";
// Doubles of the outer SUCCESS and FAILED with the same texts. Inside this namespace the plain
// names mean these.
inline constexpr auto SUCCESS = "success";
inline constexpr auto FAILED = "failed";
inline constexpr auto TOP = "top";
inline constexpr auto LOW = "low";
inline constexpr auto SKIPPED_COOLDOWN = "skipped_cooldown";
inline constexpr auto SKIPPED_CUTOFF = "skipped_cutoff";
// Numbered without an underscore, which keeps "bot1" apart from "bot_step1" above.
inline constexpr auto BOT1 = "bot1";
inline constexpr auto BOT2 = "bot2";
inline constexpr auto BOT3 = "bot3";
inline constexpr auto LEVEL_ATTEMPT = "level_attempt";
inline constexpr auto APP_LAUNCH = "app_launch";
inline constexpr auto LOCALE_EN = "en";
// Neither this value nor "sp" below is a two-letter ISO 639-1 language code, so they can't stand
// in for one where a locale is expected.
inline constexpr auto LOCALE_GFIO = "gfio";
inline constexpr auto LOCALE_SP = "sp";
inline constexpr auto ERR_TIMEOUT = "timeout";
inline constexpr auto ERR_NETWORK = "network";
// One word for a whole class of HTTP statuses: 500 and 503 would both come under it, and 404 under
// the next. The exact status is lost unless it is sent separately.
inline constexpr auto ERR_SERVER_5XX = "server_5xx";
inline constexpr auto ERR_SERVER_4XX = "server_4xx";
// A bare dash and not the word; the outer OFFLINE is "offline".
inline constexpr auto OFFLINE_DASH = "-";
// The word for a player's engagement tag
inline const std::map<std::string, std::string> EngagementTagGenus = {
    {"A", "a"}, {"B", "b"}, {"C", "c"}, {"D", "d"}, {"NA", "na"}};
}

namespace VezavOrerez {
// PREV_EOC_POPUP below has the same value. Only the parameter that carries it tells the popup
// itself from the place the player came from.
inline constexpr auto EOC_POPUP = "eoc_popup";
inline constexpr auto LEADERBOARD = "leaderboard";
inline constexpr auto RESULTS = "results";
inline constexpr auto OPT_IN = "opt_in";
inline constexpr auto CLAIM_REWARDS = "claim_rewards";
// The ENTRY_, PREV_, CLASS_ and DEST_ prefixes exist only in the constants' names. The values
// leave them out, so the event has to show the role by the parameter it uses.
inline constexpr auto ENTRY_VEZAV_OREREZ_BUTTON = "vezav_orerez_button";
inline constexpr auto ENTRY_NEXT_LEVEL_BUTTON = "next_level_button";
inline constexpr auto PREV_HOME = "home";
inline constexpr auto PREV_EOC_POPUP = "eoc_popup";
// Leaderboard::RANKED has the same text, but its counterpart there is "unranked", while here it is
// "participation".
inline constexpr auto CLASS_RANKED = "ranked";
inline constexpr auto CLASS_PARTICIPATION = "participation";
inline constexpr auto DEST_VEZAV_OREREZ_START = "vezav_orerez_start";
inline constexpr auto DEST_NEW_CONTENT_DASHBOARD = "new_content_dashboard";
// Plural, whereas Obstacle::SHIELD is "shield". The two don't match as texts.
inline constexpr auto SHIELDS_CURRENCY = "shields";
}

namespace Leaderboard {
inline constexpr auto RANKED = "ranked";
inline constexpr auto UNRANKED = "unranked";
}

namespace Settings {
// Inside AnalyticsConstants, Settings:: means this namespace. Code there that needs the Settings
// from which AdNetworks.h reads its ids has to write ::Settings.
inline constexpr auto SOUND_FX = "sound_fx";
inline constexpr auto BG_MUSIC = "bg_music";
inline constexpr auto HINT = "hint";
inline constexpr auto HAPTICS = "haptics";
inline constexpr auto LANGUAGES = "languages";
inline constexpr auto DEVICE_LANGUAGE = "device_language";
inline constexpr auto SUPPORT = "support";
inline constexpr auto FOLLOW = "follow";
inline constexpr auto INVITE = "invite";
// The same texts as the outer ON and OFF, repeated so that Settings::ON can be written.
inline constexpr auto ON = "on";
inline constexpr auto OFF = "off";
}

namespace Spin {
inline constexpr auto SPIN_ODDS = "spin_odds";
// Only "free" here, while Home::FREE_SPIN is "free_spin". The other kinds of spin in this group do
// carry the word.
inline constexpr auto FREE = "free";
inline constexpr auto AD_SPIN = "ad_spin";
inline constexpr auto PREMIUM_SPIN = "premium_spin";
}

namespace ScreenName {
// The three spin words repeat texts found in Home and Spin. As values they don't say that a screen
// is meant; the parameter must.
inline constexpr auto SPIN = "spin";
inline constexpr auto AD_SPIN = "ad_spin";
inline constexpr auto PREMIUM_SPIN = "premium_spin";
inline constexpr auto PAUSE = "pause";
inline constexpr auto QUIT = "quit";
inline constexpr auto EXTEND_GAME = "extend_game";
inline constexpr auto GAME = "game";
inline constexpr auto HOME = "home";
// Game::LEVEL_COMPLETE has the same text for use outside the screen names, and AREA_COMPLETE below
// has such a double in Home.
inline constexpr auto LEVEL_COMPLETE = "level_complete";
inline constexpr auto AREA_COMPLETE = "area_complete";
inline constexpr auto AREA_REVEAL = "area_reveal";
inline constexpr auto AREA = "area";
inline constexpr auto CRATE_INFORMATION = "crate_information";
inline constexpr auto CRATE_UNLOCK = "crate_unlock";
inline constexpr auto SPLASH_SCREEN = "splash_screen";
inline constexpr auto EVENT_PROGRESS = "event_progress";
inline constexpr auto EVENT_INFO = "event_info";
inline constexpr auto STORE = "store";
// Plural here and in the next word, while Home has the singular "lapser_gift" and "backend_gift".
// Joining the two in a report needs both forms.
inline constexpr auto LAPSER_GIFTS = "lapser_gifts";
inline constexpr auto BACKEND_GIFTS = "backend_gifts";
inline constexpr auto ADMOB_CONSENT = "admob_consent";
inline constexpr auto PRIVACY_OPTIONS = "privacy_options";
inline constexpr auto IOS_NATIVE_NOTIF_PROMPT = "ios_native_notif_prompt";
inline constexpr auto ATT_PROMPT = "att_prompt";
inline constexpr auto SETTINGS = "settings";
}

namespace PlayerType {
inline constexpr auto SELF = "self";
// Home::PLAYER repeats this text. Here it stands beside "self" and "bot", so it doesn't cover
// those two.
inline constexpr auto PLAYER = "player";
inline constexpr auto BOT = "bot";
}

namespace Game {
inline constexpr auto COIN = "coin";
inline constexpr auto PLAY = "play";
inline constexpr auto PAUSE = "pause";
inline constexpr auto KEEP_PLAYING = "keep_playing";
inline constexpr auto GIVE_UP = "give_up";
// PLUS_THREE and WATCHED_PLUS_THREE further down are separate values; none of the three replaces
// another.
inline constexpr auto THREE_CARDS = "three_cards";
inline constexpr auto NEXT = "next";
inline constexpr auto FACE_DOWN = "face_down";
inline constexpr auto FACE_UP = "face_up";
inline constexpr auto OBSTACLE = "obstacle";
inline constexpr auto TALON = "talon";
inline constexpr auto TABLE = "table";
inline constexpr auto PILE = "pile";
inline constexpr auto POWER = "power";
inline constexpr auto POWER_MOVE = "power_move";
inline constexpr auto UNDO = "undo";
// Rewards::WILD_CARD is "wild_card" and PropNames::WILDCARD in AdEvents.h is "wildcard", which
// makes three spellings that don't match each other.
inline constexpr auto WILD = "wild";
inline constexpr auto COLOR_WILD = "color_wild";
inline constexpr auto FIVE_CARDS = "five_cards";
inline constexpr auto ADD_CARD = "add_card";
inline constexpr auto CARD_REVEAL = "card_reveal";
inline constexpr auto BONUS = "bonus";
inline constexpr auto BONUS_MOVE = "bonus_move";
inline constexpr auto REMOVE_CARD = "remove_card";
inline constexpr auto REMOVE_OBSTACLE = "remove_obstacle";
inline constexpr auto VALUE_CHANGE = "value_change";
inline constexpr auto UP_DOWN_CARDS = "up_down_cards";
// Singular and without a number, unlike "five_cards" above; a count would have to be sent beside
// it.
inline constexpr auto PLUS_CARD = "plus_card";
inline constexpr auto END_GAME = "end_game";
inline constexpr auto EXTRA_TALON = "extra_talon";
inline constexpr auto TALON_EMPTY = "talon_empty";
inline constexpr auto STREAK = "streak";
inline constexpr auto BREAK = "break";
inline constexpr auto COMPLETE = "complete";
inline constexpr auto REWARD_GENERATED = "reward_generated";
inline constexpr auto GIFT_BASKET = "gift_basket";
inline constexpr auto BOOSTER_TRIGGER = "booster_trigger";
inline constexpr auto BOOSTER_SELECTED = "booster_selected";
inline constexpr auto BOOSTER_MOVE = "booster_move";
inline constexpr auto BOOSTER_FAIL = "booster_fail";
inline constexpr auto OBSTACLE_SPAWN = "obstacle_spawn";
inline constexpr auto GIFT_BASKET_UNLOCK = "gift_basket_unlock";
inline constexpr auto OBSTACLE_MOVE = "obstacle_move";
inline constexpr auto SPECIAL_SPAWN = "special_spawn";
inline constexpr auto BOARD_START = "board_start";
inline constexpr auto SCROLL_HIDDEN = "scroll_hidden";
inline constexpr auto VALID = "valid";
inline constexpr auto INVALID = "invalid";
inline constexpr auto INVALID_FEEDBACK = "invalid_feedback";
inline constexpr auto LEVEL_COMPLETE = "level_complete";
inline constexpr auto LEVEL_LOSE = "level_lose";
inline constexpr auto LEVEL_REWARD_GRANTED = "level_reward_granted";
// The word above, "level_reward_granted", begins with this one, so a search by prefix would mix
// them.
inline constexpr auto LEVEL_REWARD = "level_reward";
inline constexpr auto TALON_REWARD = "talon_reward";
inline constexpr auto MAIN = "main";
inline constexpr auto GAME_RULE = "game_rule";
inline constexpr auto GAME_REWARDS = "game_rewards";
inline constexpr auto KENNEL_REWARD = "kennel_reward";
inline constexpr auto TALON_DEAL = "talon_deal";
// Spelled correctly here, unlike the word with ASAS further down. A search for "threshold" finds
// this one and misses that one.
inline constexpr auto THRESHOLD_REACHED = "threshold_reached";
inline constexpr auto NON_MATCH_LIMIT = "non_match_limit";
inline constexpr auto EXTRA_TALON_MODIFIER = "extra_talon_modifier";
inline constexpr auto KARMA_ACTIVATED = "karma_activated";
inline constexpr auto ACTIVATED = "activated";
inline constexpr auto SKIP = "skip";
inline constexpr auto CONSOLATION_REWARD_GRANTED = "consolation_reward_granted";
inline constexpr auto CUSTOM = "custom";
inline constexpr auto REGULAR = "regular";
inline constexpr auto VALID_MATCH = "valid_match";
inline constexpr auto BLOCKED = "blocked";
// Texts and not truth values, just as with ON and OFF: both are non-null pointers.
inline constexpr auto YES = "yes";
inline constexpr auto NO = "no";
// Single capital letters, unlike the rest of this group. "N" belongs to NO_MATCH and must not be
// mixed up with NO, which is "no".
inline constexpr auto MATCH = "M";
inline constexpr auto NO_MATCH = "N";
inline constexpr auto PLAY_ON = "play_on";
inline constexpr auto PLAY_ON_COINS = "play_on_coins";
inline constexpr auto WATCH_AD = "watch_ad";
inline constexpr auto AD_LOADING_INDICATOR = "ad_loading_indicator";
inline constexpr auto AD_NOT_AVAILABLE = "ad_not_available";
inline constexpr auto QUIT = "quit";
inline constexpr auto EXPLODE = "explode";
// Obstacle::SHIELD_GEM has the words the other way round, "shield_gem", and is a separate value.
inline constexpr auto GEM_SHIELD = "gem_shield";
inline constexpr auto QUICK_STREAK = "quick_streak";
inline constexpr auto LEVEL_STAGE = "level_stage";
inline constexpr auto TRAIN = "train";
inline constexpr auto OBSTACLE_PROGRESS = "obstacle_progress";
inline constexpr auto STAGE = "stage";
inline constexpr auto REWARD_SPAWN = "reward_spawn";
inline constexpr auto SAVE_DATA = "save_data";
inline constexpr auto LOAD_DATA = "load_data";
inline constexpr auto RESET_DATA = "reset_data";
inline constexpr auto PLUS_THREE = "plus_three";
inline constexpr auto INFINITE_LIFE = "infinite_life";
inline constexpr auto WATCHED_REWARDED = "watched_rewarded";
inline constexpr auto LEVEL_LOSE_AD_DISABLED = "level_lose_ad_disabled";
inline constexpr auto EXPLORATORY_PAUSE_SKIP = "exploratory_pause_skip";
inline constexpr auto OUT_OF_CARDS = "out_of_cards";
// Both the capitals and "threashold" are in the value. Tidying the spelling would start a second
// series in the reports.
inline constexpr auto ASAS_THREASHOLD_NOT_REACHED = "ASAS_threashold_not_reached";
inline constexpr auto FIRST_LEVEL_OF_THE_DAY = "first_level_of_the_day";
inline constexpr auto WATCHED_PLUS_THREE = "watched_plus_three";
inline constexpr auto INVALID_BOARD = "invalid_board";
inline constexpr auto INVALID_GAME_STATE = "invalid_game_state";
inline constexpr auto STREAK_INCREASE = "streak_increase";
inline constexpr auto STREAK_LOSS = "streak_loss";
}

namespace PreBooster {
inline constexpr auto TIMED = "timed";
inline constexpr auto INVENTORY = "inventory";
inline constexpr auto FTUE = "ftue";
inline constexpr auto USER = "user";
// PropNames::DICE and Ftue::DICE are "dice", without the "lucky_" in front.
inline constexpr auto LUCKY_DICE = "lucky_dice";
// The value is "slicer", which is also PropNames::SLICER in AdEvents.h. Ftue::REMOVE_3 sends
// "remove_3" instead, so the name of the constant is no guide to the text.
inline constexpr auto REMOVE_3_CARDS = "slicer";
inline constexpr auto WINDMILL = "windmill";
inline constexpr auto NO_ADS = "no_ads";
inline constexpr auto x2 = "x2";
}

namespace PowerUp {
inline constexpr auto INVENTORY = "inventory";
// The bare word; Game::INFINITE_LIFE is a value of its own.
inline constexpr auto INFINITE = "infinite";
inline constexpr auto COIN_PURCHASE = "coin_purchase";
// Begins with the text of COIN_PURCHASE, so counting purchases by prefix would include the failed
// ones.
inline constexpr auto COIN_PURCHASE_FAIL = "coin_purchase_fail";
}

namespace Rewards {
// In small letters, while RESOURCE_TYPE_COINS in AdEvents.h is "COINS". A comparison that respects
// case keeps them apart.
inline constexpr auto COINS = "coins";
inline constexpr auto CARDS = "cards";
inline constexpr auto WILD_CARD = "wild_card";
inline constexpr auto CHEST = "chest";
inline constexpr auto STARS = "stars";
inline constexpr auto CLUTCH = "clutch";
}

namespace Obstacle {
inline constexpr auto SCROLLABLE_CARD = "scrollable_card";
inline constexpr auto SCROLL = "scroll";
inline constexpr auto UP_DOWN_CARDS = "up_down_cards";
inline constexpr auto BOMB_CARDS = "bomb_cards";
inline constexpr auto COUNTER_BOMB_CARD = "counter_bomb_card";
// The name is plural and the value singular, "trap_card". "bomb_cards" above is plural in both.
inline constexpr auto TRAP_CARDS = "trap_card";
inline constexpr auto MIRROR_CARD = "mirror_card";
inline constexpr auto PIRATE_CARD = "pirate_card";
inline constexpr auto ROPE = "rope";
inline constexpr auto COLOUR_DRAPE = "colour_drape";
// The value drops the colour and is only "suit_drape", while the word above keeps "colour_" in
// front.
inline constexpr auto COLOUR_SUIT_DRAPE = "suit_drape";
inline constexpr auto FROZEN_CARD = "frozen_card";
inline constexpr auto LOCK_KEY = "lock_key";
inline constexpr auto TINT_CARDS = "tint_cards";
// The values of this constant and of DOUBLE_CARDS contain "value", which their names leave out.
inline constexpr auto TINT_DOUBLE_CARDS = "tint_double_value_cards";
inline constexpr auto COLOR_WILD_CARDS = "color_wild_cards";
inline constexpr auto DOUBLE_CARDS = "double_value_cards";
inline constexpr auto GEM_CARD = "gem_card";
inline constexpr auto SHIELD_GEM = "shield_gem";
inline constexpr auto SHIELD = "shield";
inline constexpr auto TABLE_WILD_CARD = "table_wild_card";
// The value has nothing in common with the name: reports show "patch_cards", so that is the text
// to search for.
inline constexpr auto KITE_BLOCKER = "patch_cards";
}

namespace Economy {
// Home::EARN has the same text; "spend" and "balance" exist only in this group.
inline constexpr auto EARN = "earn";
inline constexpr auto SPEND = "spend";
inline constexpr auto BALANCE = "balance";
}

namespace Ftue {
inline constexpr auto INTRODUCING_CREDITS = "introducing_credits";
inline constexpr auto CREDITS = "credits";
inline constexpr auto CREDIT_LOCATION = "credit_location";
inline constexpr auto ENTRY_FEE = "entry_fee";
inline constexpr auto STREAK = "streak";
inline constexpr auto STREAK_RESET = "streak_reset";
inline constexpr auto STREAK_REWARD = "streak_reward";
inline constexpr auto DICE = "dice";
inline constexpr auto REMOVE_3 = "remove_3";
// The same text as Home::UPGRADE_LIST, so an event needs another parameter to show which of the
// two is meant.
inline constexpr auto UPGRADE_LIST = "upgrade_list";
inline constexpr auto LEVEL_CHECKPOINT = "level_checkpoint";
inline constexpr auto ALBUM_INTRO = "album_intro";
inline constexpr auto JIGSAW_INTRO = "jigsaw_intro";
}

namespace AppUpdate {
inline constexpr auto FORCED = "forced";
inline constexpr auto OPTIONAL = "optional";
}

namespace Experiment {
inline constexpr auto ASSIGNED = "assigned";
inline constexpr auto NOT_ASSIGNED = "not_assigned";
inline constexpr auto NEW_VERSION = "new_version";
inline constexpr auto NO_NEW_VERSION = "no_new_version";
inline constexpr auto REASSIGNED = "reassigned";
// The only value in this group with "experiment_" in front; the others rely on the event to say
// what they are about.
inline constexpr auto CONTENT = "experiment_content";
inline constexpr auto UPGRADE_USER_SKIP = "upgrade_user_skip";
}

namespace MatchType {
// Game::NO_MATCH sends "N" for its own purpose, so the two can't be compared as texts.
inline constexpr auto NON_MATCH = "non_match";
inline constexpr auto RANDOM_MATCH = "random_match";
inline constexpr auto BEST_MATCH = "best_match";
inline constexpr auto FIXED_VALUE = "fixed_value";
inline constexpr auto FIXED_NM = "fixed_nm";
}

namespace TextCallout {
// These values keep their capitals, and "On Fire" has a space where other words have an
// underscore. Code that splits or lowers the words must not expect one form throughout.
inline constexpr auto BRAVO = "Bravo";
inline constexpr auto ON_FIRE = "On Fire";
inline constexpr auto SPLENDID = "Splendid";
inline constexpr auto MAGNIFICENT = "Magnificent";
inline constexpr auto LUCKY = "Lucky";
inline constexpr auto SHARP = "Sharp";
inline constexpr auto BREEZY = "Breezy";
}

namespace Notification {
inline constexpr auto SCHEDULED = "scheduled";
inline constexpr auto LOCAL = "local";
inline constexpr auto PUSH = "push";
inline constexpr auto RECEIVED = "received";
inline constexpr auto PERMISSION = "permission";
inline constexpr auto CLICKED = "clicked";
inline constexpr auto CLEARED = "cleared";
// The value is plural, "slots_cleared", although the name is singular. The next word is the same,
// but SLOT_BASED below is "slot_based", so a prefix "slot_" misses the first two.
inline constexpr auto SLOT_CLEARED = "slots_cleared";
inline constexpr auto SLOT_SCHEDULED = "slots_scheduled";
inline constexpr auto TIME_BASED_SCHEDULED = "time_based_scheduled";
inline constexpr auto FUTURE = "future";
// Also the beginning of "time_based_scheduled", so match it whole.
inline constexpr auto TIME_BASED = "time_based";
inline constexpr auto SLOT_BASED = "slot_based";
inline constexpr auto DAVI_NOTIF_PERMISSION_PROMPT = "davi_notif_permission_prompt";
}

namespace UserProperty {
inline constexpr auto GOOGLE_ID = "google_id";
// Shortened to "fb" here, while LoginType::FACEBOOK is written out. The login type with "_id"
// added doesn't give this word.
inline constexpr auto FB_ID = "fb_id";
inline constexpr auto APPLE_ID = "apple_id";
}

namespace LoginType {
// The outer GOOGLE is "google", so leaving out LoginType:: compiles but sends a different text.
// For the two below, the outer words are the same.
inline constexpr auto GOOGLE = "google_plus";
inline constexpr auto FACEBOOK = "facebook";
inline constexpr auto APPLE = "apple";
}
}
