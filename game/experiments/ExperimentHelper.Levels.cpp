#include "game/experiments/ExperimentHelper.h"

#include "game/experiments/LevelsExperimentVariableValue.h"
#include "game/experiments/PersonlisedLevelTunningV3ConfigVariableValue.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/experiments/ProjectShildValue.h"
#include "game/experiments/RetryOptimisationVariableValue.h"
#include "game/experiments/SmartEndCardVariableValue.h"
#include "game/experiments/TableAlgoDifficultyVariableValue.h"
#include "game/experiments/WildRushVariableValue.h"
#include "game/experiments/loading/Slots.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace ExperimentHelper {

// ---- Tuning to the player ----

Shared<PersonlisedLevelTunningVariableValue> GetPersonlisedLevelTunningData() {
    return _personlisedLevelTunningValue.IfEnabled();
}
Shared<PersonlisedLevelTunningV3ConfigVariableValue> GetPersonlisedLevelTunningV3ConfigData() {
    return _personlisedLevelTunningV3ConfigValue.IfEnabled();
}
bool ShouldRestoreTalonOnRetry() {
    return ValueOr(GetPersonlisedLevelTunningData(), &PersonlisedLevelTunningVariableValue::ShouldRestoreTalonOnRetry);
}

// ---- Retries ----

static std::optional<RetryConfig> RetryConfigOf(int level) {
    const auto help = _retryOptimisationValue.IfEnabled();
    if (!help) return {};
    const RetryOptimisationRo& configs = help->retryOptimisation;
    const RetryConfig* own = configs.LevelRange.Find([level](const RetryConfig& config) { return config.range.Holds(level); });
    return own ? *own : configs.Default;
}

int GetCardCountForOptimisation(int level, int retryCount) {
    const auto config = RetryConfigOf(level);
    if (!config || retryCount < config->retryRequiredForOptimisation) return 0;
    return config->cardsIncrementForOptimisation * (retryCount - config->retryRequiredForOptimisation + 1);
}

int GetMaxCapForTalonOptimistion() {
    const auto help = _retryOptimisationValue.IfEnabled();
    return help ? help->retryOptimisation.maxCapForCardsIncrement : 0;
}

int GetRetryRequiredForOptimisation(int level) {
    return RetryConfigOf(level).value_or(RetryConfig()).retryRequiredForOptimisation;
}
int GetRetryRequiredForOptimisationPlus3Option(int level) { return RetryConfigOf(level).value_or(RetryConfig()).plus3Option; }

bool ShouldShowPlus3Option(int level, int retryCount) {
    const auto config = RetryConfigOf(level);
    return config && config->plus3Option < retryCount;
}

// ---- The end of the talon ----

bool ShouldMakeTableDifficultyEasyPostOutOfCards() {
    return ValueOr(_tableAlgoDifficultyValue.IfEnabled(), &TableAlgoDifficultyVariableValue::EasyPostOutOfCards);
}

bool ShouldMakeTableDifficultyEasyPostPlus3Ad() {
    const auto table = _tableAlgoDifficultyValue.IfEnabled();
    return table && (table->EasyPostOutOfCards || table->EasyPostWatchPlus3Ad);
}

static const FirebaseData::StaticRemoteData& RemoteConfig() { return *FirebaseConfig::Instance->FirebaseStaticData; }

bool IsSmartEndCardApplicable() { return ValueOr(RemoteConfig().SmartEndCardData, &SmartEndCardVariableValue::IsEnabled); }
int SmartEndCardThreshold() { return ValueOr(RemoteConfig().SmartEndCardData, &SmartEndCardVariableValue::EndCardThreshold); }

// ---- Hints ----

Shared<HintConfig> GetHintConfig() { return ValueOr(GetProjectShildVariableValue(), &ProjectShildValue::HintConfig); }

bool HasHintRangeForLevel(int level) {
    const auto hints = GetHintConfig();
    return hints && hints->GetHintRangeForLevel(level);
}

bool IsMirrorHintMandatory(int currentLevel) { return RemoteConfig().MirrorCardHintRange.Holds(currentLevel); }

// ---- The win streak ----

bool IsWildRushApplicable() { return bool(_wildRushValue.IfEnabled()); }
int WildRushUnlockLevel() { return ValueOr(_wildRushValue.Get(), &WildRushVariableValue::LevelStart, 40); }
bool IsNoMatchLimitApplicable() { return ValueOr(_wildRushValue.Get(), &WildRushVariableValue::IsNMLEnabled); }

// ---- Single levels ----

constexpr auto LevelsExperimentTag = "ExperimentHelper.LoadLevelsExperimentValueFromCache";
void LoadLevelsExperimentValueFromCache() { _levelsExperimentValue.TryReadCache(LevelsExperimentTag); }
bool IsLevelsExperimentEnabled() { return bool(_levelsExperimentValue.IfEnabled(LevelsExperimentTag)); }

Shared<LevelOverrideConfig> GetLevelExperimentOverride(int level) {
    if (!IsLevelsExperimentEnabled()) return nullptr;
    for (const auto& range : _levelsExperimentValue.Held->Ranges) {
        if (!range || range->Configs.empty()) continue;
        if (level < range->StartLevel || range->EndLevel < level) continue;
        const int place = level - range->StartLevel;
        return range->Configs.Has(place) ? range->Configs[place] : nullptr;
    }
    return nullptr;
}

}
