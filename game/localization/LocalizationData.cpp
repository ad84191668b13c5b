/*
 * Turns a Localize value or a tutorial into a path of the form "table/key", and the path into a
 * text. For a Localize value KeyOf gives the key, FindPath tries the tables for it, and PathOf
 * remembers the outcome for the functions that return a string or fill a label. Where no text
 * stands at the path, they show the value's own name. Tutorials go a shorter way: tutorialKeys
 * gives the key, the table is "ftue", and a tutorial without a key yields an empty string. The
 * cache holds paths and not texts, so a text is looked up anew at each call.
 */
#include "game/localization/LocalizationData.h"
#include "game/foundation/constants/Languages.h"

#include <algorithm>
#include <map>

#include "engine/content/Strings.h"
#include "engine/ui/Text.h"

namespace LocalizationData {

// Most texts have their own name in small letters as their key. These have another one.
static constexpr std::pair<Localize, std::string_view> keys[] = {
    {Localize::PLAY_BTN, "btn_play"},
    {Localize::OKAY_BTN, "btn_okay"},
    {Localize::CONTINUE_BTN, "btn_continue"},
    {Localize::INVITE_BTN, "btn_invite"},
    {Localize::VIEW_BTN, "btn_view"},
    {Localize::BUY_COINS_BTN, "btn_buycoins"},
    {Localize::COLLECT_BTN, "btn_collect"},
    {Localize::DOIT_BTN, "btn_doit"},
    {Localize::NO_BTN, "btn_no"},
    {Localize::YES_BTN, "btn_yes"},
    {Localize::TRY_AGAIN_BTN, "btn_tryagain"},
    {Localize::ENDGAME_BTN, "btn_endgame"},
    {Localize::KEEP_PLAYING_BTN, "btn_keepplaying"},
    {Localize::GIVEUP_BTN, "btn_giveup"},
    {Localize::ACCEPT_BTN, "btn_accept"},
    {Localize::BUYNOW_BTN, "btn_buynow"},
    {Localize::RATENOW_BTN, "btn_ratenow"},
    {Localize::NEXT_BTN, "btn_next"},
    {Localize::CLAIM_BTN, "btn_claim"},
    {Localize::CANCEL_BTN, "btn_cancel"},
    {Localize::UPDATE_BTN, "btn_update"},
    {Localize::PRIAVCY_POLICY_TERMS_AND_CONDITIONS, "privacy_policy_terms_and_conditions"},
    {Localize::FINISHED_TEXT, "Finished_text"},
    {Localize::TUTORIAL_COLORSUIT_INFO, "tutorial_colorsuitcard_info"},
    {Localize::TUTORIAL_LOCKANDKEYS_INFO, "tutorial_locknkeyscards_info"},
    {Localize::GOLDEN_FRAME_AND_NAME, "popup_golden_frame_name"},
    {Localize::XL_FRAME_AND_NAME, "popup_xl_frame_name"},
    {Localize::FIRST_LAUNCH_NOTIFICATION_1_TITLE, "first_launch_1_title"},
    {Localize::FIRST_LAUNCH_NOTIFICATION_1_MESSAGE, "first_launch_1_message"},
    {Localize::FIRST_LAUNCH_NOTIFICATION_2_TITLE, "first_launch_2_title"},
    {Localize::FIRST_LAUNCH_NOTIFICATION_2_MESSAGE, "first_launch_2_message"},
    {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_TITLE, "vozud_challenge_title"},
    {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_MESSAGE, "vozud_challenge_message"},
    {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_TITLE, "vozud_challenge_v2_title"},
    {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_MESSAGE, "vozud_challenge_v2_message"},
    {Localize::VOZUD_CHALLENGE_MIDPOINT_NOTIFICATION_TITLE, "vozud_challenge_midpoint_title"},
    {Localize::VOZUD_CHALLENGE_MIDPOINT_NOTIFICATION_MESSAGE, "vozud_challenge_midpoint_message"},
    {Localize::VOZUD_CHALLENGE_ENDING_NOTIFICATION_TITLE, "vozud_challenge_ending_title"},
    {Localize::VOZUD_CHALLENGE_ENDING_NOTIFICATION_MESSAGE, "vozud_challenge_ending_message"},
    {Localize::SKY_DASH_NOTIFICATION_TITLE, "sky_dash_title"},
    {Localize::SKY_DASH_NOTIFICATION_MESSAGE, "sky_dash_message"},
    {Localize::MONTHLY_PASS_3_DAYS_BEFORE_END_NOTIFICATION_TITLE, "monthly_pass_3_days_before_end_title"},
    {Localize::MONTHLY_PASS_3_DAYS_BEFORE_END_NOTIFICATION_MESSAGE, "monthly_pass_3_days_before_end_message"},
    {Localize::MONTHLY_PASS_1_DAY_BEFORE_END_NOTIFICATION_TITLE, "monthly_pass_1_day_before_end_title"},
    {Localize::MONTHLY_PASS_1_DAY_BEFORE_END_NOTIFICATION_MESSAGE, "monthly_pass_1_day_before_end_message"},
    {Localize::MONTHLY_PASS_1_DAY_AFTER_END_NOTIFICATION_TITLE, "monthly_pass_1_day_after_end_title"},
    {Localize::MONTHLY_PASS_1_DAY_AFTER_END_NOTIFICATION_MESSAGE, "monthly_pass_1_day_after_end_message"},
    {Localize::COIN_HARVEST_HUNGRY_NOTIFICATION_TITLE, "coin_harvest_hungry_title"},
    {Localize::COIN_HARVEST_HUNGRY_NOTIFICATION_MESSAGE, "coin_harvest_hungry_message"},
    {Localize::COIN_HARVEST_REVEAL_NOTIFICATION_TITLE, "coin_harvest_reveal_title"},
    {Localize::COIN_HARVEST_REVEAL_NOTIFICATION_MESSAGE, "coin_harvest_reveal_message"},
    {Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_TITLE, "spinwheel_spin_now_title"},
    {Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_MESSAGE, "spinwheel_spin_now_message"},
    {Localize::SINGLE_LIVES_NOTIFICATION_TITLE, "single_lives_title"},
    {Localize::SINGLE_LIVES_NOTIFICATION_MESSAGE, "single_lives_message"},
    {Localize::LIVES_FULL_NOTIFICATION_TITLE, "lives_full_title"},
    {Localize::LIVES_FULL_NOTIFICATION_MESSAGE, "lives_full_message"},
    {Localize::DAILY_BONUS_NOTIFICATION_TITLE, "daily_bonus_title"},
    {Localize::DAILY_BONUS_NOTIFICATION_MESSAGE, "daily_bonus_message"},
    {Localize::VEZAV_OREREZ_COMING_SOON_TOAST, "kl_coming_soon_toast"},
    {Localize::GRANDBALL_UNCLAIMED_REWARDS, "popup_grand_ball_unclaimed_rewards"},
    {Localize::XL_GRANDBALL_UNCLAIMED_REWARDS, "popup_xl_grand_ball_unclaimed_rewards"},
    {Localize::WILDRUSH_EFS_UNLOCKS_AT, "wild_rush_efs_unlocks_at"},
    {Localize::BOOSTER_TIP_SH, "booster_tip_hard"},
    {Localize::BOOSTER_TIP_H, "booster_tip_superhard"},
    {Localize::BOOSTER_TIP_N, "booster_tip_normal"},
    {Localize::TRY_NOW_BTN, "btn_try_now"},
    {Localize::RETRY_BTN, "btn_retry"},
    {Localize::DELETE_ACCOUNT_CONFIRATION, "delete_account_confirmation"},
    {Localize::PREMIUM_SPIN, "popup_premium_spin"},
    {Localize::FREE_SPIN, "popup_free_spin"},
    {Localize::POPUP_SKYDASH_UNCLAIMED_REWARDS, "popup_sky_dash_unclaimed_rewards"},
    {Localize::MONTHLYPASS_BONUS_BANK_VAULT_TITLE, "popup_bonus_bank"},
    {Localize::MONTHLYPASS_XL_BONUS_BANK_VAULT_TITLE, "popup_xl_bonus_bank"},
    {Localize::TAP_TO_SKIP, "tap_to_skip_text"},
    {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_1, "davi_puzzle_notif_morning_msg_1"},
    {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_2, "davi_puzzle_notif_morning_msg_2"},
    {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_3, "davi_puzzle_notif_morning_msg_3"},
    {Localize::DAVI_PUZZLE_NOTIF_EVENING_MESSAGE, "davi_puzzle_notif_evening_msg"},
    {Localize::ZUZIRUZ_UZAZU_TITLE, "zuziruz_uzazu_header"},
    {Localize::SKY_DASH_TITLE, "popup_sky_dash"},
    {Localize::GRAND_BALL_TITLE, "popup_grand_ball"},
};

// A listed key wins over the name in small letters: PLAY_BTN gives "btn_play" and not "play_btn".
// A new text needs a line in `keys` only if its key differs from its lowered name. The search runs
// through the whole list, which matters little because PathOf asks once for each text.
static std::string KeyOf(Localize text) {
    // Searches by the first half of each pair, so if a text were listed twice, the upper line
    // would count.
    const auto found = std::ranges::find(keys, text, &std::pair<Localize, std::string_view>::first);
    if (found != std::end(keys)) return std::string(found->second);
    std::string name = NameOf(text);
    // The letter is taken as unsigned char because std::tolower is undefined for negative values
    // other than EOF, and a plain char may be negative.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name;
}

// A key stands in one table only.
static std::string FindPath(Localize text) {
    // Builds the full path for each table in turn and takes the first that exists. PLAY_BTN is
    // tried as "btn/btn_play", then as "screen_text/btn_play", and so on. A new table has to be
    // added to this list before its texts can be found through a Localize value.
    const std::string key = KeyOf(text);
    for (const char* table : {"btn/", "screen_text/", "popup/", "text/", "store/", "purchase/", "ftue/", "notifications/"})
        if (Strings::Has(table + key)) return table + key;
    // No table has the key. The path still gets a table and a slash, so that GetIndex can cut it
    // like the others, but it carries the name in its original capitals instead of the key.
    // TAP_TO_SKIP would become "text/TAP_TO_SKIP", and GetIndex would return "TAP_TO_SKIP".
    return "text/" + NameOf(text);
}

// The reference stays valid while other texts are added, since a std::map doesn't move its
// elements. That is why callers may use it without a copy.
static const std::string& PathOf(Localize text) {
    // Entries are never removed, so a text that was not found at the first request keeps its
    // substitute path for the rest of the run. The map has no lock; calls have to come from one
    // thread.
    static std::map<Localize, std::string> paths;  // countdowns ask in every frame
    const auto path = paths.find(text);
    return path != paths.end() ? path->second : paths.emplace(text, FindPath(text)).first->second;
}

// Has is asked again here because PathOf also returns the substitute path of a text that no table
// holds. Such a text is shown by its name, which makes the gap visible on the screen.
std::string GetLocalizedString(Localize text) { return Strings::Has(PathOf(text)) ? Strings::Find(PathOf(text)) : NameOf(text); }

// Cuts after the first slash: "popup/popup_sky_dash" gives "popup_sky_dash".
std::string GetIndex(Localize text) { return PathOf(text).substr(PathOf(text).find('/') + 1); }

// A null label is passed over. A label with a text is given the path and not the words, which is
// what lets it follow the language; one without gets its name as plain text and stays as it is.
void SetLocalizedText(Ref<Text> label, Localize text) {
    if (label) Strings::Has(PathOf(text)) ? label->SetKey(PathOf(text)) : label->SetText(NameOf(text));
}

// ---- Tutorials ----

std::string GetFTUEEnglishFallback(FTUENames tutorial) {
    // An empty optional means a tutorial without a hint, and that is an ordinary case here, not an
    // error.
    const auto key = FTUEMapping::GetFTUEKey(tutorial);
    // The English table is keyed by the whole path, as in "ftue/ftue_MatchCardText". The entry has
    // to exist, because at() has no substitute to give; each key in tutorialKeys therefore needs
    // its English text.
    return key ? Strings::TableOf(Constants::LanguageCodes::ENGLISH).at("ftue/" + *key) : "";
}

// Differs from the English fallback in asking for the current language, and through Find instead
// of at().
std::string GetFTUEText(FTUENames tutorial) {
    const auto key = FTUEMapping::GetFTUEKey(tutorial);
    return key ? Strings::Find("ftue/" + *key) : "";
}

}

// These keys are used as they stand, capitals included, and don't pass through KeyOf or the search
// over the tables. They begin with "ftue_" and get "ftue/" in front as well. A tutorial left out
// here counts as one that says nothing. The map is filled during static initialization, so static
// initializers in other source files can't rely on it.
static const std::map<FTUENames, std::string> tutorialKeys = {
    {FTUENames::MATCH_CARD, "ftue_MatchCardText"},
    {FTUENames::STREAK_INTRO, "ftue_StreakIntroText"},
    {FTUENames::WILD_CARD, "ftue_WildCardText"},
    {FTUENames::INCREMENT_CARD, "ftue_IncrementCardText"},
    {FTUENames::PLUS_CARD, "ftue_PlusCardText"},
    {FTUENames::SCROLL_LEVEL, "ftue_ScrollLevelText"},
    {FTUENames::TRAP_CARD, "ftue_TrapCardText"},
    {FTUENames::TABLE_WILD_CARD, "ftue_TableWildCardText"},
    {FTUENames::DOUBLE_VALUE_CARD, "ftue_DoubleValueCardText"},
    {FTUENames::LOCK_AND_KEY_CARD, "ftue_LockAndKeyCardText"},
    {FTUENames::COLOR_CARD, "ftue_ColorCardText"},
    {FTUENames::ROPE_CARD, "ftue_RopeCardText"},
    {FTUENames::MIRROR_CARD, "ftue_MirrorCardText"},
    {FTUENames::TINT_CARD, "ftue_TintCardText"},
    {FTUENames::UNDO_CARD, "ftue_UndoCardText"},
    {FTUENames::EXTRA_CARD, "ftue_ExtraCardText"},
    {FTUENames::BALLOON_BASKET, "ftue_BalloonBasketText"},
    {FTUENames::BOMB_CARD, "ftue_BombCardText"},
    {FTUENames::GEM_SHIELD, "ftue_GemShildText"},
    {FTUENames::COLOR_WILD, "ftue_ColorWildText"},
    {FTUENames::KITE_BLOCKER, "ftue_KiteBlockerText"},
    {FTUENames::TRAIN_TRACKS, "ftue_TrainTracksFTUEText"},
    {FTUENames::TRAIN_STATIONS, "ftue_TrainStationFTUEText"},
    {FTUENames::COLOR_SUIT_CARD, "ftue_ColorSuitFTUEText"},
    {FTUENames::DAVI_PUZZLE_LEVEL, "ftue_davi_puzzle_level"},
    {FTUENames::TRAIN_RACE_TICKET, "ftue_TrainRaceTicket"},
};

// Returns the bare key; callers put the table in front themselves.
std::optional<std::string> FTUEMapping::GetFTUEKey(FTUENames tutorial) {
    const auto key = tutorialKeys.find(tutorial);
    return key == tutorialKeys.end() ? std::nullopt : std::optional(key->second);
}

// Lists just the tutorials that have a key, in the order of the enum's values, which is how the
// map sorts them, and not in the order written above.
std::vector<FTUENames> FTUEMapping::GetAllFTUENames() {
    std::vector<FTUENames> all;
    for (const auto& [tutorial, key] : tutorialKeys) all.push_back(tutorial);
    return all;
}
