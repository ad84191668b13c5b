#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/time/Task.h"
#include "game/experiments/NoBuyInEconomyValue.h"

struct JigsawPuzzleInstance;
struct JigsawThemeDetails;
struct LapserGiftV2VariableValue;
struct LapserGiftVariableValue;
struct LevelOverrideConfig;
struct NewUserFlowImprovementVariableValue;
struct PersonlisedLevelTunningVariableValue;
struct VezavOrerezEvent;

// What the experiments say for this player.
namespace ExperimentHelper {

inline void Init() { NotBuiltYet(); }
// Brings what is tuned without a new version of the game into force: the server's remote config, or the one that came with the
// game, and over it what the experiments say.
Task<> Configure(bool isAuthSwitching, std::function<void()> updateProgress = nullptr);
inline Task<> FetchExperimentData() {
    NotBuiltYet();
    co_return;
}
inline Task<> LoadExperimentData() {
    NotBuiltYet();
    co_return;
}
inline void SetBaseAppVersion(const std::string& /*version*/) { NotBuiltYet(); }
inline void SetIsBuyInUser(int /*isBuyInUser*/) { NotBuiltYet(); }
// Levels cost nothing to play; what they give is less. The start finds it out.
inline NoBuyInEconomyValue _noBuyInEconomyValue;
inline bool IsNoBuyInEconomyAssigned() { return _noBuyInEconomyValue.isNoBuyIn; }
inline bool IsLivesApplicable() { return NotBuiltYet(); }
inline int LivesRefillCoinCost() { return NotBuiltYet(); }
inline int GetLivesRewardedOnAdWatch() { return NotBuiltYet(); }
// A new player goes from one level to the next without the home screen, up to this level.
inline std::optional<int> SkipDashboardTillLevel() { return NotBuiltYet(); }
inline bool IsWildRushApplicable() { return NotBuiltYet(); }
inline int WildRushUnlockLevel() {
    NotBuiltYet();
    return 40;
}
inline bool ShouldShowRewardedAdOption() { return NotBuiltYet(); }
inline bool IsW2EContinuationEnabled() { return NotBuiltYet(); }
inline bool ShouldShowAdsPostDaviLevel() { return NotBuiltYet(); }
inline bool CheckInExperiment(int /*level*/) { return NotBuiltYet(); }
// The address of the pack that holds the level; empty when it comes with the game
inline std::string GetLevelZipUrlForDownload(int /*level*/) { return NotBuiltYet(); }
inline std::string GetLevelData(int /*currentLevel*/) { return NotBuiltYet(); }
inline bool ShouldMakeTableDifficultyEasyPostOutOfCards() { return NotBuiltYet(); }
inline bool ShouldMakeTableDifficultyEasyPostPlus3Ad() { return NotBuiltYet(); }
// Useless draws are limited
inline bool IsNoMatchLimitApplicable() { return NotBuiltYet(); }
// More talon cards after many retries
inline int GetCardCountForOptimisation(int /*level*/, int /*retries*/) { return NotBuiltYet(); }
inline int GetMaxCapForTalonOptimistion() { return NotBuiltYet(); }
inline int GetRetryRequiredForOptimisation(int /*level*/) { return NotBuiltYet(); }
inline Shared<PersonlisedLevelTunningVariableValue> GetPersonlisedLevelTunningData() { return NotBuiltYet(); }
inline bool HasHintRangeForLevel(int /*level*/) { return NotBuiltYet(); }
inline bool ShouldRestoreTalonOnRetry() { return NotBuiltYet(); }
inline bool IsSmartEndCardApplicable() { return NotBuiltYet(); }
inline int SmartEndCardThreshold() { return NotBuiltYet(); }
inline Shared<LevelOverrideConfig> GetLevelExperimentOverride(int /*level*/) { return NotBuiltYet(); }
// For whom the start and a won level skip the home screen
inline Shared<NewUserFlowImprovementVariableValue> GetNewUserFlowImprovementVariableValue() { return NotBuiltYet(); }
inline List<Shared<JigsawThemeDetails>> GetJigsawThemeDetailsVariableValue() { return NotBuiltYet(); }
// The present for a player who was away for long, in its two kinds
inline Shared<LapserGiftVariableValue> GetLapserGiftVariableValue() { return NotBuiltYet(); }
inline Shared<LapserGiftV2VariableValue> GetLapserGiftV2Value() { return NotBuiltYet(); }
inline bool IsLapserGiftV2Enabled() { return NotBuiltYet(); }
inline List<Shared<JigsawPuzzleInstance>> GetJigsawPuzzleInstanceVariableValue() { return NotBuiltYet(); }
inline List<std::string> GetEndlessTreasuresPackIds() { return NotBuiltYet(); }
inline Shared<VezavOrerezEvent> GetVezavOrerezEvent() { return NotBuiltYet(); }

}

namespace FailOfferExperimentHelper {

inline bool IsFailOfferPackId(const std::string& /*productId*/) { return NotBuiltYet(); }
inline void RecordFailOfferRejection() { NotBuiltYet(); }

}
