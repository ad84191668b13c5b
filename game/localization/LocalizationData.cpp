#include "game/localization/LocalizationData.h"

#include <algorithm>
#include <map>

#include "engine/content/Strings.h"

namespace LocalizationData {

// The key of a text is its name in small letters: PLAY_BTN is "btn_play", and notifications leave out that they are some.
static std::string KeyOf(Localize text) {
    static const std::map<Localize, const char*> others = {
        {Localize::BUY_COINS_BTN, "btn_buycoins"},
        {Localize::TRY_AGAIN_BTN, "btn_tryagain"},
        {Localize::KEEP_PLAYING_BTN, "btn_keepplaying"},
        {Localize::VEZAV_OREREZ_COMING_SOON_TOAST, "kl_coming_soon_toast"},
        {Localize::TAP_TO_SKIP, "tap_to_skip_text"},
        {Localize::PRIAVCY_POLICY_TERMS_AND_CONDITIONS, "privacy_policy_terms_and_conditions"},
        {Localize::GOLDEN_FRAME_AND_NAME, "popup_golden_frame_name"},
        {Localize::XL_FRAME_AND_NAME, "popup_xl_frame_name"},
        {Localize::GRANDBALL_UNCLAIMED_REWARDS, "popup_grand_ball_unclaimed_rewards"},
        {Localize::XL_GRANDBALL_UNCLAIMED_REWARDS, "popup_xl_grand_ball_unclaimed_rewards"},
        {Localize::PREMIUM_SPIN, "popup_premium_spin"},
        {Localize::FREE_SPIN, "popup_free_spin"},
        {Localize::POPUP_SKYDASH_UNCLAIMED_REWARDS, "popup_sky_dash_unclaimed_rewards"},
        {Localize::MONTHLYPASS_BONUS_BANK_VAULT_TITLE, "popup_bonus_bank"},
        {Localize::MONTHLYPASS_XL_BONUS_BANK_VAULT_TITLE, "popup_xl_bonus_bank"},
        {Localize::SKY_DASH_TITLE, "popup_sky_dash"},
        {Localize::GRAND_BALL_TITLE, "popup_grand_ball"},
        {Localize::FINISHED_TEXT, "Finished_text"},
        {Localize::TUTORIAL_COLORSUIT_INFO, "tutorial_colorsuitcard_info"},
        {Localize::TUTORIAL_LOCKANDKEYS_INFO, "tutorial_locknkeyscards_info"},
        {Localize::WILDRUSH_EFS_UNLOCKS_AT, "wild_rush_efs_unlocks_at"},
        {Localize::BOOSTER_TIP_SH, "booster_tip_hard"},
        {Localize::BOOSTER_TIP_H, "booster_tip_superhard"},
        {Localize::BOOSTER_TIP_N, "booster_tip_normal"},
        {Localize::DELETE_ACCOUNT_CONFIRATION, "delete_account_confirmation"},
        {Localize::ZUZIRUZ_UZAZU_TITLE, "zuziruz_uzazu_header"},
        {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_TITLE, "vozud_challenge_title"},
        {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_MESSAGE, "vozud_challenge_message"},
        {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_TITLE, "vozud_challenge_v2_title"},
        {Localize::VOZUD_CHALLENGE_STARTED_NOTIFICATION_V2_MESSAGE, "vozud_challenge_v2_message"},
        {Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_TITLE, "spinwheel_spin_now_title"},
        {Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_MESSAGE, "spinwheel_spin_now_message"},
        {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_1, "davi_puzzle_notif_morning_msg_1"},
        {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_2, "davi_puzzle_notif_morning_msg_2"},
        {Localize::DAVI_PUZZLE_NOTIF_MORNING_MESSAGE_3, "davi_puzzle_notif_morning_msg_3"},
        {Localize::DAVI_PUZZLE_NOTIF_EVENING_MESSAGE, "davi_puzzle_notif_evening_msg"}};
    if (const auto found = others.find(text); found != others.end()) return found->second;

    std::string key = NameOf(text);
    std::ranges::transform(key, key.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (key.ends_with("_btn") && Strings::Has("btn/btn_" + key.substr(0, key.size() - 4)))
        return "btn_" + key.substr(0, key.size() - 4);
    if (const size_t word = key.find("_notification_"); word != std::string::npos) key.erase(word, 13);
    return key;
}

std::string GetLocalizedString(Localize text) {
    const std::string key = KeyOf(text);
    for (const char* table : {"screen_text/", "btn/", "popup/", "text/", "store/", "purchase/", "ftue/", "notifications/"})
        if (Strings::Has(table + key)) return Strings::Find(table + key);
    return NameOf(text);
}

}
