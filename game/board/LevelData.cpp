#include "game/board/LevelData.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Preferences.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LayoutCheck.h"
#include "game/board/LevelMapData.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/train/TrainLevelLoader.h"

COMPONENT(LevelData);

namespace Keys = Constants::PlayerPrefsKeys;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

void LevelData::OnCreate() { Instance = this; }

void LevelData::DecideResume() {
    const bool isSaved = Preferences::GetInt(Keys::GAME_STATE_SAVE_SUCCESS) == 1;
    GameManager::Instance->Current_Game_State = isSaved ? Game_States::RESTORE : Game_States::PAUSE;
}

void LevelData::SetUp() {
    const bool wasSaved = GameManager::IsResuming();
    if (wasSaved && Preferences::GetInt(Keys::DAVI_LEVEL_SAVE_STATE) == 1) ResumeDaviPuzzle();
    Preferences::SetInt(Keys::GAME_STATE_SAVE_SUCCESS, 0);

    map = MAP{LevelMapData::Instance->map.en, LevelMapData::Instance->map.data};
    const Shared<GameStateData> saved = GameStateManager::GetData();
    SetupTalonConfig(wasSaved && saved && saved->IsLevelLoaded == 1);
    if (!wasSaved) SetupPersonialisedLevel();
    UpdateNMLForPersonalisedLevel();
    SetCardPosAndRotationVectors(map.data->CardPosition);

    if (TrainLevel::IsCurrentLevelTrainLevel() && TrainLevelLoader::Load()) {
        Run(TrainLevel::Instance->StartTrainLevelAnimation());
        TrainLevel::Instance->LogLevelPrepForTrainTracks();
    } else {
        Run(GameUIManager::Instance->GameStartAnim());
    }
    LogLevelPrepForLives();
}

void LevelData::ResumeDaviPuzzle() try {
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    const int level = ServerDataConfig::CurrentDaviLevelIndex();
    LevelMapData::Instance->LoadDaviMapData(level, DaviDownloadManager::ReadLevel(level));
} catch (...) {
    AnalyticsSDK::LogException("LevelData.RestoreDaviPuzzleLevel");
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(false);
}

// The layout's own numbers, unless an experiment, a harder level or many retries change them.
void LevelData::SetupTalonConfig(bool isRestore) {
    Data& layout = *map.data;
    int& talon = layout.NumberOfDeckCards;
    int& limit = layout.NonMatchLimit;
    const bool isDavi = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    const auto apply = [&](const auto& config, bool canLiftLimit) {
        if (!config) return;
        if (!isRestore && config->talonCount >= 1) talon = config->talonCount;
        if (canLiftLimit || config->noMatchLimit >= 0) limit = config->noMatchLimit;
    };
    const bool isLimited = ExperimentHelper::IsNoMatchLimitApplicable();
    if (isLimited) apply(layout.newNoMatchLimitConfig, !isDavi);
    if (LevelManipulator::Instance->isLevelDifficultyIncreased) {
        if (!isLimited)
            apply(layout.hardDifficultyConfig, true);
        else if (layout.newNoMatchLimitConfig)
            apply(layout.newNoMatchLimitConfig->hardDifficultyConfig, !isDavi);
    }

    // The card that was played on last is dealt from the talon again.
    if (isRestore) talon = GameStateManager::GetData()->TalonCards.Count() + 1;
    layout.OrigialNumOfDeckCards = talon;
    if (isRestore) return;

    const int level = ServerDataConfig::CurrentLevelIndex();
    const int more = ExperimentHelper::GetCardCountForOptimisation(level, ServerDataConfig::CurrentLevelRetries());
    if (more < 1) return;
    const int cap = ExperimentHelper::GetMaxCapForTalonOptimistion();
    talon = talon + more > cap ? std::max(cap, talon) : talon + more;
    LogRetryOptimsationTriggered(more, talon, ExperimentHelper::GetRetryRequiredForOptimisation(level));
}

void LevelData::SetupPersonialisedLevel() {
    if (GameManager::Instance->ShouldPersonalizedTalonChangeSkipped().first) return;
    const float change = PersonalisedLevelTuningManager::Instance->GetNextLevelTalonChange();
    const auto bounds = ExperimentHelper::GetPersonlisedLevelTunningData();
    // Without its bounds, a change that outlived its experiment could leave the player without cards.
    if (change == 0 || !bounds) return;
    int& talon = map.data->NumberOfDeckCards;
    const int changed = static_cast<int>(std::ceil(change * talon + talon));
    if (changed < bounds->MinTalonLimit)
        talon = bounds->MinTalonLimit;
    else if (changed > bounds->MaxTalonLimit)
        talon = std::max(talon, bounds->MaxTalonLimit);
    else
        talon = changed;
}

void LevelData::UpdateNMLForPersonalisedLevel() {
    if (const auto change = PersonalisedLevelTuningManager::Instance->GetNextLevelConfigChange(); change && change->NML)
        map.data->NonMatchLimit = *change->NML;
    LogLevelPrepForNML(map.data->NonMatchLimit);
}

void LevelData::SetCardPosAndRotationVectors(const List<std::string>& positions) {
    const bool makesRoom = map.data->IsBalloonBasketLevel && ServerDataConfig::CurrentLevelAttempts() >= 2;
    const float offset = makesRoom ? Constants::Size::BALLOON_BASKET_X_OFFSET : 0;
    Cards_Pos.clear();
    Cards_Rot.clear();
    for (int slot = 0; slot < map.data->NumOfCards; slot++) {
        const Vec2 place = ReadPlace(positions[slot]).value();
        Cards_Pos.Add({place.x - offset, place.y});
        Cards_Rot.Add({0, 0, map.data->CardRotation[slot]});
    }
}

void LevelData::LogLevelPrepForLives() const {
    const int seconds = ZovoraziBoosters::RemainingInfinteLifeTime();
    if (seconds < 1) return;
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Events::LEVEL_PREP, AnalyticsSDK::InLevel({.kingdom = Words::Game::INFINITE_LIFE,
                                                   .analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()),
                                                   .value = seconds}));
}

void LevelData::LogLevelPrepForNML(int nmlValue) const {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Events::LEVEL_PREP, {.kingdom = Words::Game::NON_MATCH_LIMIT,
                             .analyticsClass = std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()),
                             .order = ServerDataConfig::LevelIndexForAnalytics(),
                             .family = ServerDataConfig::LevelAttemptsForPreBoardAnalytics(),
                             .value = nmlValue});
}

void LevelData::LogRetryOptimsationTriggered(int cardCountForOptimisation, int numberOfDeckCards, int retryTrigger) const {
    AnalyticsSDK::LogActivityEvent(Events::RETRY_OPTIMIZATION,
                                   AnalyticsSDK::InLevel({.kingdom = Words::Game::EXTRA_TALON,
                                                          .value = retryTrigger,
                                                          .value2 = static_cast<float>(cardCountForOptimisation),
                                                          .value3 = std::to_string(numberOfDeckCards)}));
}
