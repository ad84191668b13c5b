#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Event.h"
#include "engine/time/Task.h"

struct AutoPopupVariableValue;
struct D0OptimisationVariableValue;
struct DailyBonusExperimentValue;
struct DaviDailyPuzzleVariableValue;
struct DevoreVariableValue;
struct DynamicAdValue;
struct EndlessTreasuresEvent;
struct ExploratoryPausesValue;
struct FailOfferVariableValue;
struct GameStoreValue;
struct HintConfig;
struct IEvent;
struct IosNotifPromptTimingVariableValue;
struct JigsawPuzzleEvent;
struct JigsawPuzzleInstance;
struct JigsawThemeDetails;
struct LapserGiftV2VariableValue;
struct LapserGiftVariableValue;
struct LevelOverrideConfig;
struct LiveActivityVariableValue;
struct NewUserFlowImprovementVariableValue;
struct NewUserGrantVariableValue;
struct NoAdsToggleVariableValue;
struct NoBuyInEconomyValue;
struct PersonlisedLevelTunningV3ConfigVariableValue;
struct PersonlisedLevelTunningVariableValue;
struct ProjectShildValue;
struct StampCollectionInstance;
struct StampRewardConfigVariableValue;
struct StarterPackVariableValue;
struct StorePack;
struct VariableValue;
struct VezavOrerezEvent;
struct VozudChallengeV3VariableValue;
struct W2ECappingVariableValue;
struct W2ERecoveryVariableValue;
struct XLEventConfigItem;

// What the experiments say for this player. The start loads the payload of each: the service's, else the copy on the device, else
// the one in content/ABTestDefaults/. A getter that is asked earlier reads the copy, and without one gives a fixed answer.
// What only replaces values of the remote config stands in ConfigOverrides.h, what reads live events in LiveEvents.h.
namespace ExperimentHelper {

// ---- The start: ExperimentHelper.cpp ----

void Init();
// Fetches and loads all, and brings it into force; reports five steps. Throws where the game can't go on without the service.
Task<> Configure(bool isAuthSwitching, std::function<void()> updateProgress = nullptr);
inline Event<> OnConfigureFailed;  // to fetch them: for the screen that has to ask for the network

// What the login says
void SetBaseAppVersion(const std::string& baseAppVersion);
void SetIsBuyInUser(int isBuyInUser);
void SetCurrentAppVersion(const std::string& version);
void SetIsUserInSignInProcess(bool status);
std::string GetSafeBaseAppVersion();  // the version that the player began with

// The campaign that brought the player has changed their variants. They are fetched soon and loaded on the next way home.
inline bool IsCampaignExperimentFetchPending = false, IsCampaignExperimentLoadPending = false;
Task<> FetchExperimentData();
Task<> LoadExperimentData();

// Only the next weeks of the jigsaw and the next season of the stamps are served. Who never ends the game gets those after them
// on the way home, once the last that is known has begun: they load while that runs, and no screen waits for them.
void LoadNextRuns();

// ---- Economy, level packs and store: ExperimentHelper.Economy.cpp ----

bool IsNoBuyInEconomyAssigned();  // levels cost nothing to play; what they give is less
Shared<NoBuyInEconomyValue> GetNoBuyInEconomyValue();
Shared<VariableValue> GetVariableValue();
bool IsInitialLevels();
bool HasTalonCard(int currentLevel);
bool ShouldShowWallet(int currentLevel);
bool ShouldShowHint(int currentLevel);
bool ShouldShowCreditFTUE(int currentLevel);
bool GetLevelCheckPointCreditsHelper(int currentLevel);
bool ShouldShowPlusCardsWithAdOption();

bool CheckInExperiment(int currentLevel);  // the level's layout is in a pack
std::string GetLevelZipUrl(int currentLevel);
std::string GetLevelZipUrlForDownload(int currentLevel);  // empty also when the pack comes with the game
std::string GetLevelData(int currentLevel);               // its downloaded layout; empty when there is none

Shared<GameStoreValue> GetGameStoreValue(bool shouldRefresh = false);
List<StorePack> GetGameStorePacks();

void LoadNewUserGrantValueFromCache();
Shared<NewUserGrantVariableValue> NewUserGrantValue();

// ---- Difficulty and help in a level: ExperimentHelper.Levels.cpp ----

// Nothing while they are switched off
Shared<PersonlisedLevelTunningVariableValue> GetPersonlisedLevelTunningData();
Shared<PersonlisedLevelTunningV3ConfigVariableValue> GetPersonlisedLevelTunningV3ConfigData();
bool ShouldRestoreTalonOnRetry();

// More talon cards after many retries
int GetCardCountForOptimisation(int level, int retryCount);
int GetMaxCapForTalonOptimistion();
int GetRetryRequiredForOptimisation(int level);
bool ShouldShowPlus3Option(int level, int retryCount);
int GetRetryRequiredForOptimisationPlus3Option(int level);

bool ShouldMakeTableDifficultyEasyPostOutOfCards();
bool ShouldMakeTableDifficultyEasyPostPlus3Ad();
bool IsSmartEndCardApplicable();
int SmartEndCardThreshold();

Shared<HintConfig> GetHintConfig();
bool HasHintRangeForLevel(int level);
bool IsMirrorHintMandatory(int currentLevel);

bool IsWildRushApplicable();
int WildRushUnlockLevel();
bool IsNoMatchLimitApplicable();  // useless draws are limited

void LoadLevelsExperimentValueFromCache();
bool IsLevelsExperimentEnabled();
Shared<LevelOverrideConfig> GetLevelExperimentOverride(int level);

// ---- Ads and offers: ExperimentHelper.Offers.cpp ----

bool ShouldShowRewardedAdOption();
Shared<ExploratoryPausesValue> GetExploratoryPausesVariableValue();
Shared<DynamicAdValue> GetDynamicAdVariableValue();
void LoadDevoreValueFromCache();
Shared<DevoreVariableValue> DevoreValue();

void LoadW2ECappingValueFromCache();
bool IsW2ECappingEnabled();
Shared<W2ECappingVariableValue> GetW2ECappingValue();
void LoadW2EContinuationValueFromCache();
bool IsW2EContinuationEnabled();
float GetW2EContinuationWaitTime();
void LoadW2ERecoveryValueFromCache();
Shared<W2ERecoveryVariableValue> W2ERecoveryValue();

bool IsNoAdsOfferApplicable();
int GetNoAdsOfferDuration();
int GetNoAdsOfferReminderTime();
bool IsConfigurableAdTriggerApplicable();
bool ShouldUpdateAdCountForConfigurablePopup();
bool CanShowNoAdsPopupTrigger(int lastAdLevel, int lastAdCount, std::optional<int> currentLevel,
                              std::optional<int> currentAdViewCount);
void LoadNoAdsToggleValueFromCache();
bool IsNoAdsToggleEnabled();
int GetNoAdsToggleUnlockLevel();
Shared<NoAdsToggleVariableValue> GetNoAdsToggleValue();

bool IsDynamicVozudOfferApplicable();
int GetTimedVozudOfferWalletThreshold();
int GetTimedVozudOfferDuration();
int GetTimedVozudOfferCooldownTime();
int GetTimedVozudOfferReminderTime();

bool IsStarterPackApplicable();
Shared<StarterPackVariableValue> GetStarterPackConfig();
int GetStarterPackVozudTimedOfferDelayDays();

void LoadFailOfferValueFromCache();
Shared<FailOfferVariableValue> FailOfferValue();

// ---- Lives, the first days and the daily round: ExperimentHelper.Days.cpp ----

bool IsLivesApplicable();
int LivesRefillCoinCost();
int LivesRegenTime();
int GetLivesRewardedOnAdWatch();

// Nothing for a player whose version of the game they are not meant for
Shared<DailyBonusExperimentValue> GetDailyBonusVariableValue();
Shared<ProjectShildValue> GetProjectShildVariableValue();
Shared<D0OptimisationVariableValue> GetD0OptimisationVariableValue();
bool ShouldShowDailyBonusOnAppOpen();
bool GetDaviNotifPermissionPromptValue();

bool IsNudgeToSaveApplicable();
List<int> GetNudgeToSavePopupShowLevels();
Shared<NewUserFlowImprovementVariableValue> GetNewUserFlowImprovementVariableValue();
// A new player goes from one level to the next without the home screen, up to this level.
std::optional<int> SkipDashboardTillLevel();
Shared<AutoPopupVariableValue> GetAutoPopupVariableValue();

// The present for a player who was away for long, in its two kinds
Shared<LapserGiftVariableValue> GetLapserGiftVariableValue();
void LoadLapserGiftV2ValueFromCache();
bool IsLapserGiftV2Enabled();
Shared<LapserGiftV2VariableValue> GetLapserGiftV2Value();

bool GetNotifPermissionVariableValue();
void LoadIosNotifPromptTimingValueFromCache();
bool IsIosNotifPromptTimingEnabled();
Shared<IosNotifPromptTimingVariableValue> GetIosNotifPromptTimingValue();
void LoadLiveActivityValueFromCache();
bool IsLiveActivityEnabled();
Shared<LiveActivityVariableValue> GetLiveActivityValue();

// ---- Live events and the dog: ExperimentHelper.Events.cpp ----

bool IsEventForeshadowApplicable();
int EventForeshadowUnlockLevel();
bool IsZuziruzUzazuEarlyLevelApplicable(int level);
void LoadVozudChallengeV3ValueFromCache();
Shared<VozudChallengeV3VariableValue> VozudChallengeV3Value();
List<Shared<XLEventConfigItem>> GetXLEventsConfig();
Shared<XLEventConfigItem> GetXLEventsConfigForEvent(const std::string& eventID);
List<Shared<JigsawPuzzleInstance>> GetJigsawPuzzleInstanceVariableValue();
List<Shared<JigsawThemeDetails>> GetJigsawThemeDetailsVariableValue();
int GetJigsawPuzzleInstancePuzzleThresholdFor3StepFTUE();
List<Shared<StampCollectionInstance>> GetStampCollectionInstanceVariableValue();
Shared<StampRewardConfigVariableValue> GetStampRewardConfigVariableValue();

// Each picks its event from the list and keeps it.
Shared<EndlessTreasuresEvent> GetEndlessTreasuresEventValue(const List<Shared<IEvent>>& EventValues);
Shared<JigsawPuzzleEvent> GetJigsawPuzzleEventValue(const List<Shared<IEvent>>& EventValues);
Shared<VezavOrerezEvent> SetKingsLeaderEventValue(const List<Shared<IEvent>>& EventValues);
Shared<JigsawPuzzleEvent> GetJigsawPuzzleEventValue();
Shared<VezavOrerezEvent> GetVezavOrerezEventValue();
List<std::string> GetEndlessTreasuresPackIds();

bool IsDaviDailyPuzzleEnabled();
Shared<DaviDailyPuzzleVariableValue> GetDaviDailyPuzzleValue();  // also while it is switched off
bool IsDaviActivityUnlocked(const std::string& activity, int currentStreak);
std::optional<List<int>> GetDaviDailyPuzzleSafePoints();
List<int> GetDaviCheckpointLevels();
int GetDaviNotifMorningTime();
int GetDaviNotifEveningTime();
int GetCrateDropLevelIndex();
int GetPetBasketRevealLevelIndex();
int GetDaviPreLevelPopupShow();
int GetDaviPreLevelPopupCooldown();
bool ShouldShowAdsPostDaviLevel();

}
