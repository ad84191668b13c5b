/*
 * Describes every experiment by its slug and built-in default files, and keeps the fixed names
 * around them: folders, level files, status words and remote config keys. An Experiment holds only
 * pointers to literals, so that all of them can be compile-time constants; what is learned at run
 * time, the built-in version and variant ids, sits in the shared map experimentData and is looked
 * up by slug. That map starts out empty and has to be filled before LatestVersion or VariantIds is
 * called. The list slugs at the end and Event::Slugs name the experiments to read, so a new one
 * usually needs a constant here and an entry in one of the lists.
 */
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "game/foundation/constants/Events.h"

// Everything that the A/B-test service can vary, and the level packs that it delivers.

namespace Constants::ABTestVariables {
inline constexpr auto FolderName = "ABTestData";  // of the cached values, in the data folder
inline constexpr auto saveFilePath = "Assets/Resources/ABTestDefaults/save_file.json";
// The same file as above, without the Assets/Resources/ prefix and the .json ending.
// DefaultFilePaths builds its paths in this form too.
inline constexpr auto saveFilePathBuild = "ABTestDefaults/save_file";  // the versions and variants that the game was built with
inline constexpr auto STAGE_ENVIRONMENT = "production";                // chooses among them

// An entry made by default has version 0 and no variants. The getters of Experiment never create
// one, because they use at(), which throws std::out_of_range for an unknown slug.
struct LatestVersionAndVariantIds {
    int LatestVersion = 0;
    std::vector<int> VariantIds;
};
// By slug. The start-up flow fills it from the built-in file.
inline std::map<std::string, LatestVersionAndVariantIds> experimentData;

// One experiment or remote variable: its slug and the built-in values of its variants, control first.
struct Experiment {
    // Serves as the key into experimentData, as the name of the cached file and, where Defaults is
    // empty, as the stem of the default files. Changing a slug therefore moves all of these at
    // once.
    const char* Slug;
    // Room for four variants, which no_buy_in uses in full. Fill it from the front: if the first
    // slot is null, DefaultFilePaths ignores the others and falls back to the slug's own pair.
    std::array<const char*, 4> Defaults = {};  // only where they aren't the slug's "_control" and "_variantA"

    // The bare name without a folder: daily_bonus gives daily_bonus.dat. Two constants with the
    // same slug get the same file name.
    std::string FileName() const { return std::string(Slug) + ".dat"; }
    std::vector<std::string> DefaultFilePaths() const;
    // What the game was built with; known from start-up on for every experiment in slugs
    int LatestVersion() const { return experimentData.at(Slug).LatestVersion; }
    // Refers to the vector inside experimentData and is no copy. Adding other slugs leaves it in
    // place, since a std::map doesn't move its entries, but refilling this entry changes what the
    // caller sees, and erasing it leaves the reference dangling.
    const std::vector<int>& VariantIds() const { return experimentData.at(Slug).VariantIds; }
};

inline constexpr Experiment ProjectShild{"project_shild"};
inline constexpr Experiment DailyBonus{"daily_bonus"};
// Listed by hand because the second file ends in _variant and not in _variantA.
inline constexpr Experiment GameStore{"game_store", {"game_store_control", "game_store_variant"}};
// One control and three variants, so DefaultFilePaths returns four paths in this order.
inline constexpr Experiment NoBuyInEconomy{
    "no_buy_in", {"no_buy_in_control", "no_buy_in_variantA", "no_buy_in_variantB", "no_buy_in_variantC"}};
inline constexpr Experiment NoBuyInEconomyV2{"no_buy_in_v2"};
inline constexpr Experiment ExploratoryPauses{"exploratory_pauses"};
// The default file lacks the _v3 of the slug: the cached name is remote_config_v3.dat, the
// built-in path ABTestDefaults/remote_config.
inline constexpr Experiment RemoteConfig{"remote_config_v3", {"remote_config"}};  // the remote game-config document
inline constexpr Experiment iOSRemoteConfig{"ios_remote_config_v1", {"ios_remote_config"}};
inline constexpr Experiment ZuziruzUzazu{Event::ZuziruzUzazu::Slug};
// Events.h has no namespace for this one, so the slug is a literal here and again in Event::Slugs.
// Both have to stay the same.
inline constexpr Experiment ZuziruzUzazuV2{"zuziruz_uzazu_v2"};
inline constexpr Experiment ZuziruzUzazuV3{Event::ZuziruzUzazuV3::Slug};
inline constexpr Experiment VozudChallenge{Event::VozudChallenge::Slug};
inline constexpr Experiment VozudChallengeV2{Event::VozudChallengeV2::Slug};
inline constexpr Experiment MonthlyPass{Event::MonthlyPass::Slug};
inline constexpr Experiment ZerirarCastle{Event::ZerirarCastle::Slug};
inline constexpr Experiment SkyDash{Event::SkyDash::Slug};
inline constexpr Experiment EndlessTreasures{Event::EndlessTreasures::Slug};
inline constexpr Experiment MovieNight{Event::MovieNight::Slug};
inline constexpr Experiment PersonalisedLevelTunning{"personalised_level_tunning"};
inline constexpr Experiment PersonlisedLevelTunningV3Config{"plt_v3_config"};
inline constexpr Experiment NewUserFlowImprovement{"new_user_flow_improvement"};
inline constexpr Experiment LevelLoseAd{"level_lose_ad"};
inline constexpr Experiment EventForeshadow{"event_foreshadow"};
inline constexpr Experiment Lives{"lives"};
inline constexpr Experiment WildRush{"wild_rush"};
inline constexpr Experiment DummyExperiment{"dummy_experiment"};
inline constexpr Experiment D0Optimisation{"d0_optimisation"};
inline constexpr Experiment TimedNoAdsOffer{"timed_no_ads_offer"};
inline constexpr Experiment NoAdPopUpTrigger{"no_ads_popup_trigger"};
inline constexpr Experiment TimedVozudOffer{"timed_vozud_offer"};
inline constexpr Experiment StarterPack{"starter_pack"};
inline constexpr Experiment RetryOptimisation{"retry_optimisation"};
inline constexpr Experiment TableAlgoDifficulty{"table_algo_difficulty"};
inline constexpr Experiment ZuziruzUzazuEarlyLevel{"zuziruz_uzazu_early_level"};
inline constexpr Experiment NudgeToSave{"nudge_to_save"};
// Has the same slug as MonthlyPass above, monthly_pass_v2, so both constants share one entry in
// experimentData, one cached file name and the same default files.
inline constexpr Experiment MonthlyPassV2{Event::MonthlyPass::Slug};
inline constexpr Experiment DailyBonusV2{"daily_bonus_v2"};
inline constexpr Experiment VozudChallengeConfig{"vozud_challenge_config"};
inline constexpr Experiment XLEventsConfig{"xl_events_config"};
inline constexpr Experiment JigsawPuzzle{Event::JigsawPuzzle::Slug};
// The single default carries the slug itself as its name. Without this list, DefaultFilePaths
// would ask for a _control and a _variantA file instead.
inline constexpr Experiment JigsawPuzzleInstance{"jigsaw_puzzle_instance", {"jigsaw_puzzle_instance"}};
inline constexpr Experiment StampCollection{Event::StampCollection::Slug};
inline constexpr Experiment StampCollectionInstance{"stamp_collection_instance", {"stamp_collection_instance"}};
inline constexpr Experiment StampRewardConfig{"stamp_reward_config"};
inline constexpr Experiment DaviDailyPuzzle{"davi_daily_puzzle"};
inline constexpr Experiment W2ECappingSlugData{"w2e_capping"};
inline constexpr Experiment NoAdsToggleSlugData{"no_ads_toggle"};
inline constexpr Experiment IosNotifPromptTimingSlugData{"ios_notif_prompt_timing"};
// The slug is spelled lapsar, unlike the constant, and has to match its entry in slugs below
// letter for letter.
inline constexpr Experiment LapserGiftV2SlugData{"lapsar_gift_v2"};
inline constexpr Experiment LiveActivitySlugData{"live_activity"};
inline constexpr Experiment W2EContinuationSlugData{"w2e_continuation"};
inline constexpr Experiment W2ERecoverySlugData{"w2e_recovery"};
inline constexpr Experiment LevelsExperimentSlugData{"levels_experiment"};
inline constexpr Experiment DevoreSlugData{"devore_ad"};
inline constexpr Experiment VezavOrerezSlugData{Event::VezavOrerez::Slug};
inline constexpr Experiment FailOffer{"fail_offer"};
inline constexpr Experiment VozudChallengeV3SlugData{"vozud_challenge_v3"};
inline constexpr Experiment TrainRace{Event::TrainRace::Slug};
inline constexpr Experiment NewUserGrantSlugData{"new_user_grant"};

// A separate name from vozud_challenge.dat and vozud_challenge_config.dat, which FileName() gives
// for the experiments VozudChallenge and VozudChallengeConfig.
inline constexpr auto VozudChallengeDataFileName = "vozud_challenge_data.dat";

// The experiments whose built-in versions are read at start-up, besides those of the live events
inline constexpr const char* slugs[] = {"project_shild",
                                        "daily_bonus",
                                        "exploratory_pauses",
                                        "remote_config_v3",
                                        "no_buy_in",
                                        "no_buy_in_v2",
                                        "game_store",
                                        "personalised_level_tunning",
                                        "plt_v3_config",
                                        "event_foreshadow",
                                        "wild_rush",
                                        "lives",
                                        "dummy_experiment",
                                        "d0_optimisation",
                                        "timed_no_ads_offer",
                                        "timed_vozud_offer",
                                        "retry_optimisation",
                                        "table_algo_difficulty",
                                        "new_user_flow_improvement",
                                        "zuziruz_uzazu_early_level",
                                        "nudge_to_save",
                                        "daily_bonus_v2",
                                        "vozud_challenge_config",
                                        "jigsaw_puzzle_instance",
                                        "stamp_collection_instance",
                                        "stamp_reward_config",
                                        "no_ads_popup_trigger",
                                        "xl_events_config",
                                        "davi_daily_puzzle",
                                        "starter_pack",
                                        "w2e_capping",
                                        "no_ads_toggle",
                                        "ios_notif_prompt_timing",
                                        "lapsar_gift_v2",
                                        "live_activity",
                                        "w2e_continuation",
                                        "w2e_recovery",
                                        "levels_experiment",
                                        "devore_ad",
                                        "fail_offer",
                                        "vozud_challenge_v3",
                                        "new_user_grant"};
}

namespace Constants::ABTestVariables::LevelDataManipulation {
inline constexpr auto LevelsFolderName = "Levels";
// For a pack that begins at level 51 this points to level 26, as 51 - 25 = 26.
inline constexpr auto DownloadLevelOffset = 25;  // a pack is fetched when the player is this close to its first level
// Addresses of the packs whose levels come with the game
std::vector<std::string> latestZipUrls();
// Returns the name alone and leaves the folder to the caller, while GetLevelFilePath includes it.
// The number goes in unpadded and unchecked: 7 gives Level_7.json.
std::string GetLevelFileName(int currentLevel);  // of a plain level file
std::string GetLevelFilePath(int currentLevel);  // of a downloaded, enciphered one
}

namespace Constants::ABTestVariables::DaviDayoutLevels {
// Has the same constant name as the folder in LevelDataManipulation but another value.
// GetLevelFilePath uses the one of its own namespace, so it can't be used to reach this folder.
inline constexpr auto LevelsFolderName = "Davi_Dayout_Levels";
}

namespace Constants::ABTestStatus {
// The deduced type is const char*, so == against another const char* compares addresses. Put a
// std::string or std::string_view on one side to compare the text.
inline constexpr auto Assigned = "ASSIGNED";
inline constexpr auto Unassigned = "UNASSIGNED";
}

namespace Constants::RemoteConfigKeys {
// These keys are plain text, so a misspelt one still compiles and simply finds no match. Change a
// key only together with the document that holds it.
inline constexpr auto TALON_KARMA_CONFIG = "talon_karma_config";
inline constexpr auto SHOULD_USE_NEW_TALON_MANIPULATION = "should_use_new_talon_manipulation";
inline constexpr auto CONFIG_VERSION = "config_version";
inline constexpr auto MINIMUM_LEVELS_FOR_PERSONALIZED_TUNING = "minimum_levels_for_personalized_tuning";
inline constexpr auto ANXIETY_LSI_THRESHOLD = "anxiety_lsi_threshold";
inline constexpr auto BOREDOM_LSI_THRESHOLD = "boredom_lsi_threshold";
inline constexpr auto LSI_WINDOW = "lsi_window";
inline constexpr auto INFLOW_PERSONALIZER_DETAILS = "inflow_personalizer_details";
inline constexpr auto ANXIETY_PERSONALIZER_DETAILS = "anxiety_personalizer_details";
inline constexpr auto BOREDOM_PERSONALIZER_DETAILS = "boredom_personalizer_details";
}
