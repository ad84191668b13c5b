#pragma once

// The older half of the preference keys, some file names and a few texts. The forms of the values are those of
// constants/PreferenceKeys.h.

namespace StaticData {
// flag; the spin-wheel introduction was completed
inline constexpr auto IsSpinIntroduce = "user_have_completed_spin_introduction";
inline constexpr auto DashboardComplete = "user_have_completed_dashboard_tutorial";  // flag
// flag; the task button was tapped once (ends the task tutorial)
inline constexpr auto TaskButton = "user_have_clicked_task_button";
inline constexpr auto TaskBuildTutorial = "user_have_completed_task_tutorial";
inline constexpr auto Plus5CardsTutorial = "user_have_completed_plus_card_tutorial";
inline constexpr auto HarvestIcon = "user_have_clicked_Harvest_Icon_button";  // flag; the harvest icon was tapped once
// text: JSON of the sign-in profile record (login medium, login id, last sign-out medium)
inline constexpr auto LoginCredential = "user_login_credentials_data";
inline constexpr auto GuestUserName = "user_guest_login_name";  // text: the player's display name; read with default "Guest"
inline constexpr auto NoInternet = "No Internet";
inline constexpr auto NoInternetMessages = "Unable to connect with the server. Check your internet connection and try again!";
inline constexpr auto NoAds = "No Ads";
inline constexpr auto NoAdsMessage = "There are no ads available at the moment. Check your connection and try again!";
inline constexpr auto StreakRewardTutorial = "user_streak_rewards_tutorial_completed";
inline constexpr auto WildCardTutorial = "user_have_wildcard_use";  // flag; the wild-card tip was completed
// flag; 1 after the rate-now button, 0 after each level win
inline constexpr auto RatingPopupViewInLevel = "user_have_watched_rating_popup_once";
inline constexpr auto RatingClosed = "user_have_given_rating_once";  // flag; the player gave a rating
// count of mistakes in the level in progress; 0 after a level win
inline constexpr auto Mistakes = "user_mistake_done_in_levels";
inline constexpr auto Localization = "user_selected_languages";  // integer: the id of the chosen language
// float: the app version, converted to a number, when the remote game-config document was last stored
inline constexpr auto ApplicationVersion = "application_version";
inline constexpr auto RemoteDataVersion = "remote_data_version";  // float: the data version of that document
inline constexpr auto DataStore = "remote_data_store_once";       // flag; the remote document was stored once
// flag; a player record was stored once; its absence at start-up marks a fresh install
inline constexpr auto GameDataStore = "user_data_store_once";
inline constexpr auto LocalData = "LocalData";          // name of the older local save file
inline constexpr auto DefaultData = "DefaultData";      // name of the local copy of the remote game-config document
inline constexpr auto ServerData = "ServerData";        // name of the local player-record file
inline constexpr auto AnalyticsData = "AnalyticsData";  // file name
inline constexpr auto IsMusicOn = "music_on";           // flag; music on
inline constexpr auto IsSoundOn = "sound_on";           // flag; sound effects on
inline constexpr auto AutoPopupOnLevelFailed = "user_have_failed_level";  // flag; written 0 when the level screen starts
// count: trophies won by the last level (its difficulty reward multiplier, doubled while the 2x booster runs) and not yet shown
// in the vozud-challenge progress; 0 once shown
inline constexpr auto NumOfTrophyCollected = "num_of_trophy_collected";
inline constexpr auto IsSetNewQuestOnNewSession = "new_session_start_afer_quest_time_finish_and_quest_popup_close";
// count: a copy of the wallet's coins, written when the record is reset, restored or defaulted
inline constexpr auto TotalCoins = "total_coins";
inline constexpr auto UserUniqueID = "user_unique_id";  // text: the player's unique id from the game server
inline constexpr auto Token = "token";                  // the same key as PlayerPrefsKeys.TOKEN; carried across a game reset
// flag; written 0 when a login answer has been handled
inline constexpr auto IsDataAvailable = "user_data_need_to_upload_on_server";
inline constexpr auto IsAccepted = "user_accepted_terms_and_conditions";  // flag; the terms of use were accepted
// flag; the optional update prompt was dismissed; 0 again when the dashboard builds its popup queue
inline constexpr auto IsAppUpdateClosed = "user_close_update";
inline constexpr auto IsAreaCompleted = "current_area_is_completed";       // flag; every task of the current castle area is done
inline constexpr auto FirstTimePlayButtonClick = "user_comes_first_time";  // flag; the first tap on play was made
// text: the campaign name from the attribution data; the A/B-test client checks the install campaign with it
inline constexpr auto CampaignName = "campaign_name";
inline constexpr auto IsCampaignNameValidationPending = "is_campaign_name_validation_pending";  // flag from the login answer
// flag; the lucky-dice pre-level booster is selected for the next level
inline constexpr auto DiceSelect = "user_selected_the_dice_boosters";
inline constexpr auto CrumpledSelect = "user_selected_the_crumpled_boosters";  // flag; the slicer pre-level booster is selected
// flag; read by the board when revealing cards
inline constexpr auto FishRemoverSelect = "user_selected_the_fishremover_boosters";
inline constexpr auto BombDefuseSelect = "user_selected_the_bombdefuse_boosters";
inline constexpr auto WindMillSelect = "user_selected_the_windmill_boosters";  // flag; the windmill pre-level booster is selected
inline constexpr auto TaskNotificationSet = "Task_Notification_Set";  // flag; written 1 when the task setup button is tapped
inline constexpr auto IsQuestUpdated = "Is_Quest_Updated";
inline constexpr auto IsQuestTargetAnimated = "Is_Quest_Animated";
}
