#include "game/hud/GameUIManager.h"

#include "game/board/BoardManager.h"

COMPONENT(GameUIManager);

Task<> GameUIManager::GameStartAnim() {
    NotBuiltYet();
    co_await Seconds(0.5);
    BoardManager::Instance->Card_Generate();
}
