#include "game/attempt/PlayingHandle.h"

#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(PlayingHandle);

void PlayingHandle::LevelStart() {
    NotBuiltYet();
    int segment = -1;
    if (GameManager::Instance->Current_Game_State == Game_States::RESTORE)
        if (const Shared<GameStateData> saved = GameStateManager::GetData()) segment = saved->TrainLevelSegmentIndex;
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel())
        LevelMapData::Instance->LoadMapData(ServerDataConfig::CurrentLoadLevelIndex(), segment);
}

void PlayingHandle::SetEvent(std::function<void()> action, float Secounds) {
    const auto wait = [](std::function<void()> then, float seconds) -> Task<> {
        co_await RealSeconds(seconds);
        then();
    };
    Run(wait(std::move(action), Secounds));
}
