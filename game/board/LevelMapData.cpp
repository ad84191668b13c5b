#include "game/board/LevelMapData.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/scene/Stage.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LayoutCheck.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LevelOverrideConfig.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/LevelFile.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Resources.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/specials/basket/EarnedBasket.h"

COMPONENT(LevelMapData);

void LevelMapData::OnCreate() {
    if (Instance) {
        SceneObject::Destroy(Object());
        return;
    }
    Instance = this;
    Object().SetParent(Stage::Kept());
}

void LevelMapData::OnStart() { Device::KeepScreenOn(true); }

void LevelMapData::LoadMapData(int level, int segment) {
    LastLevelNum = level;
    const Shared<GameStateData> saved = GameStateManager::GetData();
    ClearMapListData();

    const int loaded = ServerDataConfig::CurrentLoadLevelIndex();
    std::string text;
    if (ExperimentHelper::CheckInExperiment(loaded)) text = ExperimentHelper::GetLevelData(loaded);
    if (text.empty()) text = GetLevelData(loaded);
    try {
        map = Read(text, segment);
    } catch (const std::exception& problem) {
        AnalyticsSDK::LogException(problem, "LoadMapData", std::to_string(loaded), std::to_string(segment));
        map = Read(defaultLevel);
    }

    ApplyLevelsExperimentOverrides(loaded);
    Prepare(saved);
    if (segment > 1 && LevelManipulator::Instance) LevelManipulator::Instance->SetSegmentEaseForCurrentSegmentInTrainLevel();
    CompareWithBoard(saved);
}

void LevelMapData::LoadDaviMapData(int level, const std::string& text) try {
    LastLevelNum = level;
    const Shared<GameStateData> saved = GameStateManager::GetData();
    ClearMapListData();
    try {
        map = Read(text);
    } catch (const std::exception& problem) {
        Log::Error("Error parsing Davi map data: {}", problem.what());
        map = Read(defaultLevel);
    }
    if (IsResumed(saved) && !map.data->pavedPathDetails) map.data->pavedPathDetails = saved->PavedPathDetails;
    Prepare(saved);
    CompareWithBoard(saved);
} catch (...) {
    AnalyticsSDK::LogException("LevelMapData", "LoadDaviMapData");
}

std::string LevelMapData::GetLevelData(int level) try {
    const std::string path = Constants::Resources::Levels::GetLevelsPath(level);
    try {
        return FileHandler::ReadFileFromResources(path);
    } catch (const MissingReference&) {
        const std::string missing = "Level not found at path: " + path;
        level > Constants::Limit::MaxLevels ? Log::Write(Log::Level::Error, missing) : ReportProblem("GetLevelData", missing);
        return std::string(defaultLevel);
    }
} catch (...) {
    AnalyticsSDK::LogException("GetLevelData", std::to_string(level));
    return std::string(defaultLevel);
}

MAP LevelMapData::Read(std::string_view text, int segment) {
    MAP read = FromJson<MAP>(text);
    if (const std::string fault = FaultOf(*read.data); !fault.empty()) throw BadJson(fault);
    if (segment > 1) {
        // The level goes on being a train: its later segments are found in the one that is played.
        auto played = MakeShared<Data>(*read.data->ExtraSegments[segment - 2]);
        played->ExtraSegments = read.data->ExtraSegments;
        read.data = played;
    }
    return read;
}

// The old layout is emptied in place, since others still hold it. The talon outlives the table of a train's segment.
void LevelMapData::ClearMapListData() {
    Data& old = *map.data;
    Data cleared;
    cleared.DeckFirstCard = 0;
    cleared.TalonSequence = std::move(old.TalonSequence);
    cleared.ExtraSegments = std::move(old.ExtraSegments);
    cleared.hardDifficultyConfig = old.hardDifficultyConfig;
    cleared.newNoMatchLimitConfig = old.newNoMatchLimitConfig;
    old = std::move(cleared);
    GameStateManager::ResetLevelBlocker();
}

void LevelMapData::ApplyLevelsExperimentOverrides(int level) try {
    const auto changed = ExperimentHelper::GetLevelExperimentOverride(level);
    if (!changed) return;
    Data& data = *map.data;
    if (changed->newNoMatchLimitConfig) data.newNoMatchLimitConfig = changed->newNoMatchLimitConfig;
    // Without a talon there would be no first waste card.
    if (changed->NumberOfDeckCards > 0) data.NumberOfDeckCards = changed->NumberOfDeckCards;
    data.NonMatchLimit = changed->NonMatchLimit;
} catch (...) {
    AnalyticsSDK::LogException("ApplyLevelsExperimentOverrides", std::to_string(level));
}

// The home screen loads levels as well, before the board and the level screen exist.
void LevelMapData::Prepare(const Shared<GameStateData>& saved) {
    Data& data = *map.data;
    if (data.NonMatchLimit == 0) data.NonMatchLimit = Constants::LevelJson::NON_MATCH_OVERRIDE;
    if (!data.ExtraSegments.empty()) GameStateManager::AddLevelBlocker(LevelBlocker::TRAIN_LEVEL);
    if (data.IsScrollableLevel) GameStateManager::AddLevelBlocker(LevelBlocker::SCROLLABLE_LEVEL);
    data.DeckFirstCard = data.DeckFirstCard.value_or(-1) + 1;

    if (data.IsBalloonBasketLevel) {
        GameStateManager::AddLevelBlocker(LevelBlocker::BALLOON_BASKET);
        GameStateManager::UpdateBallonBasketState(BallonBasketState::STARTED);
    }
    if (IsResumed(saved) && data.NumberOfBalloonBasketCards > 0 &&
        saved->BallonBasketInfo.State == static_cast<int>(BallonBasketState::COMPLETED)) {
        data.NumberOfBalloonBasketCards = 0;
        if (BoardManager::Instance) BoardManager::Instance->LevelPlayData->HasUserAchievedBalloonBasketReward = true;
        if (EarnedBasket::Instance) EarnedBasket::Instance->ShowBalloonBasketAsAchieved();
        GameStateManager::AddLevelBlocker(LevelBlocker::BALLOON_BASKET);
        GameStateManager::UpdateBallonBasketState(BallonBasketState::COMPLETED);
    }
    if (data.BalloonCardsEase != LevelEase::None && LevelManipulator::Instance)
        LevelManipulator::Instance->BalloonCardsEase = data.BalloonCardsEase;

    LoadCommonMapData(saved);
}

void LevelMapData::CompareWithBoard(const Shared<GameStateData>& saved) {
    if (IsResumed(saved) && BoardManager::Instance)
        BoardManager::Instance->isBoardChanged = saved->BoardCards.empty() || map.data->NumOfCards != saved->BoardCards.Count();
}
