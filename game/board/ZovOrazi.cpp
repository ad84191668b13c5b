#include "game/board/ZovOrazi.h"

#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"

COMPONENT(ZovOrazi);

void ZovOrazi::OnStart() {
    LevelData::Instance->DecideResume();
    GameManager::Instance->LevelStart();
    LevelManipulator::Instance->LevelStart();
    StreakRewardManager::Instance->LevelStart();
    BoardManager::Instance->LevelStart();
    PlayingHandle::Instance->LevelStart();
    LevelData::Instance->SetUp();
}
