#include "game/match/GameManager.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/GameUIManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/InputController.h"
#include "game/specials/undo/UndoManager.h"
#include "game/store/StoreUI.h"
#include "game/win/Celebration.h"

// The table of one stretch is empty: the train goes on to the next station, or arrives.
Task<> GameManager::OnTrainSegmentComplete(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    GameUIManager& screen = *GameUIManager::Instance;
    const Hold arriving(IsTrainStationAnimationRunning);
    board.IsBetweenSegments = true;
    if (!board.IsCurrentTrainSegmentLast()) {
        // At once: a player who puts the game away now has reached the next station.
        GameStateManager::SetTrainSegment(board.CurrentTrainSegment + 1);
        GameStateManager::SetIsSegmentLoaded(0);
        GameStateManager::SetNumberOfTracksCollectedForTrainSegment(0);
    }
    while (StoreUI::IsVisited()) co_await NextFrame();  // opened while the last card flew; its way out must stay open
    InputController::Instance->DisableInput();
    if (card) Run(card->Move_Card_Anim(nullptr, true));
    UndoManager::Instance->Clear_UndoData();
    co_await Seconds(Constants::Time::TRACK_PIECE_COLLECT_ANIM_DURATION + 0.5);

    SetTracksCollected(0);
    ShowPile(nullptr);
    screen.ShowTrackAlignmentAnimation();
    const StreakRewardManager& reward = *StreakRewardManager::Instance;
    if (LevelManipulator::Instance->Is_Streak_Reached || reward.IsStreakAnimRunning || reward.IsStreakCoinAnimRunning)
        co_await Seconds(1.5);
    LogGameActionUserCollectedAllTracks();

    if (board.IsCurrentTrainSegmentLast()) {
        co_await screen.ShowTrainToLastStationAnimation();
        Run(Celebration::Instance->OnGameComplete(card));
    } else {
        screen.FadeLayer(true);
        co_await screen.ShowTrainToNextStationAnimation();
        screen.FadeLayer(false);
        board.StartNextTrainLevelSegment();
        screen.Run(screen.ShowTrainStationIndicatorProgress());
    }
}

std::string GameManager::TrainStationForLog(std::string text) const {
    if (!BoardManager::Instance->IsCurrentLevelTrainLevel()) return text;
    if (!text.empty()) text += "; ";
    return text + "t_" + std::to_string(BoardManager::Instance->CurrentTrainSegment);
}

void GameManager::NotifyTrainRaceLevelWin() {
    PlayingHandle::NotifyTrainRace(TrainRaceLogic::OnLevelWin, "GameManager.NotifyTrainRaceLevelWin");
}
