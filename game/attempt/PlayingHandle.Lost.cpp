#include "game/attempt/PlayingHandle.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/windmill/Windmill.h"

bool PlayingHandle::IsClimbingCastle() {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return false;
    // A climb whose event was taken back waits for the next one.
    if (!EventManager::Instance || !EventManager::Instance->GetZerirarCastleEvent()) return false;
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    return events && events->ZerirarCastle && events->ZerirarCastle->IsClimbing();
}

void PlayingHandle::NotifyTrainRace(void (*notify)(), const char* tag) try {
    const auto race = EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
    if (race && race->IsEnabled) notify();
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

void PlayingHandle::Lose() {
    GameManager::Instance->Current_Game_State = Game_States::OVER;
    AudioManager::Instance->Play_GameOverClip();
    LogLevelLostEvent();
    AdEventTracker::TrackLevelComplete(ServerDataConfig::CurrentLevelIndex(), false);
    BoardManager::Instance->Remove();
}

void PlayingHandle::AfterBombBlast() {
    if (Windmill::IsWindCardAnimRunning) return;
    Bombs::Instance->IsBombExplodeAnimationRunning = false;
    if (ProcessConfig::Instance->IsAdDisplaying) return;
    AudioManager::Instance->OnButtonClick();
    Lose();
}

void PlayingHandle::UpdateLevelRetriesCount() {
    // The main level's ease depends on them, so a dog's puzzle doesn't count.
    if (isRetryCounted_ || !BoardManager::Instance->Deck_Cards.empty() || DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    isRetryCounted_ = true;
    ServerDataConfig::Data()->CurrentData->LevelRetriesCount++;
}
