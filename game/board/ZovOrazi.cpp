#include "game/board/ZovOrazi.h"

#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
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
    PlayingUI::Instance->LevelStart();
    GameUIManager::Instance->LevelStart();
    LevelData::Instance->SetUp();
}
