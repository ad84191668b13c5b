/*
 * A flat set of designer-set numbers and switches, with defaults that a newly made object starts
 * from. The values cover starting stock, the levels that open features, timed boosters, difficulty
 * tuning and the leaderboard. FIELDS at the end names the members for the data layer, so declaring
 * a constant and listing it there belong together.
 */
#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/match/PersonalizerDetails.h"

namespace FirebaseData {

// The single numbers a designer can turn without a new version of the game. `...Index` is the level from which a feature is
// there.
struct Constants {
    int ConfigVersion = 1;

    int InitialCoins = 5000;
    float CalloutPauseDuration = 10;  // seconds a tip stays longer than its text takes to read
    int RatingPopupUnlockLevel = 71;
    float HomeIdleThreshold = 3;  // seconds until the play button calls
    int CheckPointRewardCoins = 2500;
    int InitialCreditRewardCoins = 2500;

    // This and the next five are separate stocks, three of each by default, so changing one leaves
    // the others alone.
    int UndoCounts = 3;  // what a new player starts with
    int WildCardCounts = 3;
    int Plus5CardCounts = 3;
    int DiceCounts = 3;
    int CrumpledCounts = 3;
    int WindMillCardCount = 3;

    // A number rather than a bool, unlike the switches further down, so the configured value has
    // to be numeric.
    int IsForceUpdate = 0;
    // As a float it cannot tell 1.10 from 1.1, and 1.9 is greater than 1.10; choose version
    // numbers with that in mind.
    float AppUpdateVersion = 0;

    int CrumpedUnlockedIndex = 0;
    int SlicerInfinitePowerTimerIndex = -1;  // the level that gives a timed slicer; -1: none does
    int SlicerInfinitePowerTime = 1500;
    int DiceUnlockedIndex = 0;
    // Where the slicer's index starts at -1 for none, this one starts with a real level, 11.
    int DiceInfinitePowerTimerIndex = 11;
    int DiceInfinitePowerTime = 600;
    int CustomDiceThreshold = 3;  // the first rolls are lucky ones, from CustomDiceOutput
    // Empty in a new object, so the outputs themselves have to come from the configuration.
    List<int> CustomDiceOutput;
    int SpinUnlockedIndex = 0;
    int DogFeedSystemUnlockedIndex = 0;
    // With 160, level 159 is still without the feature.
    int WindMillUnlockedIndex = 160;

    bool ShouldShowTaskFTUE = false;
    int TaskBuildFTUELevelIndex = 2;
    bool ShowAutoPopupAfterTaskFTUE = false;
    int KennelCrateDropLevelIndex = 21;
    // By default five levels after the crate drop at 21.
    int KennelRevealLevelIndex = 26;

    bool IsPrivacyPolicyEnable = false;
    // Held apart from the older switch above; setting one does not change the other.
    bool IsPrivacyPolicyEnabledV2 = false;
    int BombCardTime = 0;
    bool ShouldUseNewTalonManipulation = false;
    bool ShouldShowGhostCardAnimation = true;
    int AreaCooldownLevels = 3;
    bool ShouldShowKingInWinAnimation = true;

    int MinimumLevelsForPersonalizedTuning = 50;
    int PirateCardTime = 10;
    float AnxietyLsiThreshold = 0.75f;
    float BoredomLsiThreshold = 0.85f;
    int LsiWindow = 50;
    // The three sets share one type, so only their names keep them apart; take care not to swap
    // them when copying.
    PersonalizerDetails InflowPersonalizerDetails;
    PersonalizerDetails AnxietyPersonalizerDetails;
    PersonalizerDetails BoredomPersonalizerDetails;

    int NotificationVersion = 2;
    bool IsNotifPermissionEnabled = true;
    int ProfileFeatureUnlockLevel = 28;
    bool global_leaderboard_enabled = true;
    int global_leaderboard_min_level = 10;
    int global_leaderboard_size = 1000;
    // Minutes here, days for the image cache below and seconds for the ad timeout: the names carry
    // the units.
    int global_leaderboard_app_refresh_interval_mins = 5;
    int global_leaderboard_profile_image_cache_days = 7;
    float AdLoadingTimeoutSeconds = 10;

    // The names go in bare, without the short keys that the economy uses, so renaming a member
    // also changes what is listed here.
    FIELDS(ConfigVersion, InitialCoins, CalloutPauseDuration, RatingPopupUnlockLevel, HomeIdleThreshold, CheckPointRewardCoins,
           InitialCreditRewardCoins, UndoCounts, WildCardCounts, Plus5CardCounts, DiceCounts, CrumpledCounts, WindMillCardCount,
           IsForceUpdate, AppUpdateVersion, CrumpedUnlockedIndex, SlicerInfinitePowerTimerIndex, SlicerInfinitePowerTime,
           DiceUnlockedIndex, DiceInfinitePowerTimerIndex, DiceInfinitePowerTime, CustomDiceThreshold, CustomDiceOutput,
           SpinUnlockedIndex, DogFeedSystemUnlockedIndex, WindMillUnlockedIndex, ShouldShowTaskFTUE, TaskBuildFTUELevelIndex,
           ShowAutoPopupAfterTaskFTUE, KennelCrateDropLevelIndex, KennelRevealLevelIndex, IsPrivacyPolicyEnable,
           IsPrivacyPolicyEnabledV2, BombCardTime, ShouldUseNewTalonManipulation, ShouldShowGhostCardAnimation,
           AreaCooldownLevels, ShouldShowKingInWinAnimation, MinimumLevelsForPersonalizedTuning, PirateCardTime,
           AnxietyLsiThreshold, BoredomLsiThreshold, LsiWindow, InflowPersonalizerDetails, AnxietyPersonalizerDetails,
           BoredomPersonalizerDetails, NotificationVersion, IsNotifPermissionEnabled, ProfileFeatureUnlockLevel,
           global_leaderboard_enabled, global_leaderboard_min_level, global_leaderboard_size,
           global_leaderboard_app_refresh_interval_mins, global_leaderboard_profile_image_cache_days, AdLoadingTimeoutSeconds)
};

}
