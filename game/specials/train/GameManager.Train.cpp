#include "game/match/GameManager.h"
#include "engine/data/NotBuiltYet.h"

Task<> GameManager::OnTrainSegmentComplete(Ref<Card> /*card*/) {
    NotBuiltYet();
    co_return;
}

void GameManager::CollectTrainTrack(Ref<Card> /*card*/) { NotBuiltYet(); }

void GameManager::NotifyTrainRaceLevelWin() { NotBuiltYet(); }

std::string GameManager::TrainStationForLog(std::string text) const { return text; }
