#include "game/specials/train/TrainLevel.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"

bool TrainLevel::IsCurrentLevelTrainLevel() { return !LevelMapData::Instance->map.data->ExtraSegments.empty(); }

bool TrainLevel::IsCurrentTrainSegmentLast() const {
    return IsCurrentLevelTrainLevel() && CurrentTrainSegment == GetTotalTrainSegmentInLevel();
}

bool TrainLevel::GivesTrack(const Card& card) { return IsCurrentLevelTrainLevel() && card.Determine_To.empty(); }

Task<> TrainLevel::StartNextTrainLevelSegment() {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const int next = CurrentTrainSegment + 1;
    const char* stage = "start";
    try {
        stage = "c1";
        game.RemoveCanvasFromWildCard(board.Deck_Parent);
        game.RemoveCanvasFromWildCard(board.Current_Card_Parent);
        stage = "c2";
        co_await NextFrame();
        stage = "c3";
        board.MoveCardsToInitialMap();
        for (const Ref<RopeManager>& rope : List(Ropes::Instance->RopeDateList)) rope->DestoryRop();
        KiteBlockerManager::Instance->Clear();

        stage = "c4";
        LevelMapData& loader = *LevelMapData::Instance;
        const List<Shared<Data>> segments = loader.map.data->ExtraSegments;
        loader.LoadMapData(ServerDataConfig::CurrentLoadLevelIndex(), next);
        // The table that stands in for an unreadable one is a stretch of this train all the same.
        loader.map.data->ExtraSegments = segments;
        LevelData::Instance->map = loader.map;
        stage = "c5";
        LevelData::Instance->SetCardPosAndRotationVectors(loader.map.data->CardPosition);
        stage = "c6";
        board.Card_Generate();
    } catch (const std::exception& problem) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "BoardManager.StartNextTrainLevelSegment",
                                        .phylum = "catch",
                                        .analyticsClass = problem.what(),
                                        .order = stage,
                                        .family = AnalyticsSDK::NowText()});
        // The player isn't left before an empty table: the train rides through.
        CurrentTrainSegment = next;
        game.Run(game.OnBoardComplete(nullptr));
    }
}

void TrainLevel::LogLevelPrepForTrainTracks() {
    namespace Words = Constants::AnalyticsConstants::Game;
    LevelEvents::Log(Constants::AnalyticsEvents::LEVEL_PREP, Words::OBSTACLE_SPAWN,
                     {.phylum = Words::TRAIN, .value = GetTotalTrainSegmentInLevel()});
}
